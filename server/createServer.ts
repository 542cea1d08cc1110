import { fileURLToPath } from 'node:url';
import serveFiles from '@fastify/static';
import Fastify, { type FastifyInstance } from 'fastify';

/** The studio's server: the built page, and beside it the answers to the page's requests. */
export async function createServer(): Promise<FastifyInstance> {
  const server = Fastify({ bodyLimit: 12 * 1024 * 1024 });
  await server.register(serveFiles, {
    root: fileURLToPath(new URL('../page', import.meta.url)),
    cacheControl: false,
    // Names of built files carry a hash of their content; the page itself is asked for anew each time.
    setHeaders: (reply, path) =>
      reply.setHeader('Cache-Control', path.includes('/assets/') ? 'public, max-age=31536000, immutable' : 'no-cache'),
  });
  return server;
}
