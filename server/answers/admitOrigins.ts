import type { FastifyInstance } from 'fastify';

/** Lets pages of exactly these origins use the server with the user's session. */
export function admitOrigins(server: FastifyInstance, origins: readonly string[]): void {
  if (!origins.length) return;

  // The session now goes along into frames as well: a foreign page that framed the studio could steal clicks.
  const framePolicy = ['frame-ancestors', "'self'", ...origins].join(' ');
  server.addHook('onRequest', async ({ headers }, reply) => {
    reply.headers({ Vary: 'Origin', 'Content-Security-Policy': framePolicy });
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
        'Access-Control-Allow-Headers': 'Content-Type, X-CSRF-Token',
        'Access-Control-Max-Age': '600',
      })
      .status(204)
      .send(),
  );
}
