/*
 * Signs in through the test switch, so the server must have been started with those, and returns a
 * `fetch` that hands requests to Fastify by `inject`, without a network. The session cookies stay
 * in its closure, while the CSRF token goes to the page's shared connection.
 */
import type { FastifyInstance } from 'fastify';
import { serverConnection } from '#platform';

/** Lets the page's own functions ask a server that runs beside them, as somebody with this name. */
export async function fetchFrom(
  server: FastifyInstance,
  name: string,
): Promise<{ fetch: typeof fetch; userId: string }> {
  const answer = await server.inject({ method: 'POST', url: '/test/sign-in', payload: { name } });
  const cookies = Object.fromEntries(answer.cookies.map((cookie) => [cookie.name, cookie.value]));
  const { csrfToken, user } = answer.json();
  // The returned `fetch` adds no token of its own. A later call for another name replaces this one
  // for the whole page.
  serverConnection().csrfToken = csrfToken;
  return {
    userId: user.id,
    async fetch(address, { method = 'GET', headers, body } = {}) {
      const { statusCode, rawPayload } = await server.inject({
        method: method as 'GET',
        url: String(address),
        headers: Object.fromEntries(new Headers(headers)),
        cookies,
        ...(body && { payload: Buffer.from(body as string) }),
      });
      // A Response with status 204 throws if it is given a body, even an empty one.
      return new Response(statusCode === 204 ? null : new Uint8Array(rawPayload), { status: statusCode });
    },
  };
}
