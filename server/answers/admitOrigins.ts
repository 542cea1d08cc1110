import type { FastifyInstance } from 'fastify';
import { pluginFrameScript } from '#extensions/plugins';
import choiceForOlderBrowsers from '/src/platform/olderBrowsers/chooseScripts.js?raw';
import { sourceHash } from './sourceHash';

/**
 * Lets pages of exactly these origins use the server with the user's session, and frame the studio: others could steal clicks. The studio's
 * page runs its own scripts alone, whatever a foreign drawing brings into it.
 */
export function admitOrigins(server: FastifyInstance, origins: readonly string[]): void {
  const policy = [
    ['frame-ancestors', "'self'", ...origins].join(' '),
    scriptPolicy,
    "object-src 'none'",
    "base-uri 'none'",
  ];
  server.addHook('onRequest', async (_, reply) => {
    reply.headers({
      'Content-Security-Policy': policy.join('; '),
      // A file that somebody has published doesn't run as a script.
      'X-Content-Type-Options': 'nosniff',
    });
  });
  if (!origins.length) return;

  server.addHook('onRequest', async ({ headers }, reply) => {
    reply.header('Vary', 'Origin');
    if (!headers.origin || !origins.includes(headers.origin)) return;
    reply.headers({
      'Access-Control-Allow-Origin': headers.origin,
      'Access-Control-Allow-Credentials': 'true',
    });
  });

  server.options('/api/*', (_, reply) =>
    reply
      .headers({
        'Access-Control-Allow-Methods': 'GET, PUT, POST, DELETE',
        'Access-Control-Allow-Headers': 'Content-Type, Content-Encoding, X-CSRF-Token',
        'Access-Control-Max-Age': '600',
      })
      .status(204)
      .send(),
  );
}

/**
 * The page itself holds one script, which browsers of any age read. The frames in which plugins run have this policy, too, beside their own
 * stricter one: they need that other script, and addresses of texts that only a script can make.
 */
const scriptPolicy = [
  "script-src 'self' 'wasm-unsafe-eval' blob:",
  ...[choiceForOlderBrowsers, pluginFrameScript].map(sourceHash),
].join(' ');
