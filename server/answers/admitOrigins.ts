import type { FastifyInstance } from 'fastify';

/** Lets pages of exactly these origins use the server with the user's session, and frame the studio: others could steal clicks. */
export function admitOrigins(server: FastifyInstance, origins: readonly string[]): void {
  const framePolicy = ['frame-ancestors', "'self'", ...origins].join(' ');
  server.addHook('onRequest', async (_, reply) => {
    reply.header('Content-Security-Policy', framePolicy);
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
        'Access-Control-Allow-Headers': 'Content-Type, X-CSRF-Token',
        'Access-Control-Max-Age': '600',
      })
      .status(204)
      .send(),
  );
}
