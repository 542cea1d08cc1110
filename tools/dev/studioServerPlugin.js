/** What the studio's server answers itself. All else is the page. */
const serverPaths = /^\/(api|auth|privacy|test)(?=[/?]|$)/;

/**
 * Lets the studio's server answer beside the page, from its sources and at the same address. When they change, it starts anew.
 * @returns {import('vite').Plugin}
 */
export function studioServerPlugin() {
  /**
   * Requests wait while it starts.
   * @type {Promise<import('fastify').FastifyInstance>}
   */
  let server;

  /**
   * The former server goes on until the new one is loaded, and also when that fails.
   * @param {import('vite').ViteDevServer} vite
   * @param {typeof server} [former]
   */
  async function openServer(vite, former) {
    try {
      const { settings } = await vite.ssrLoadModule('/server/settings.ts');
      const { createServer } = await vite.ssrLoadModule('/server/createServer.ts');
      await (await former)?.close();
      return await (await createServer(settings)).ready();
    } catch (failure) {
      console.error(failure instanceof Error ? failure.stack : failure);
      return former ?? process.exit(1);
    }
  }

  return {
    name: 'studio-server',
    configureServer(vite) {
      server = openServer(vite);
      vite.middlewares.use(async (request, response, next) => {
        if (serverPaths.test(request.url ?? '')) (await server).routing(request, response);
        else next();
      });
      vite.httpServer?.on('upgrade', async (request, socket, head) => {
        if (serverPaths.test(request.url ?? '')) (await server).server.emit('upgrade', request, socket, head);
      });
    },
    hotUpdate({ modules, server: vite }) {
      if (this.environment.name !== 'ssr') return undefined;
      if (modules.length) server = openServer(vite, server);
      return [];
    },
  };
}
