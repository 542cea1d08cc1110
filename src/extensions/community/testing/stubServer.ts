import { vi } from 'vitest';

type Answer = (body: unknown, query: URLSearchParams) => unknown;

export interface StubServer {
  /** By method and path, such as "GET /api/feed". They may change at any time; one that throws refuses with its message, code and status. */
  answers: Record<string, Answer>;
  /** Every request so far, with its query. */
  requests: string[];
}

/** Answers all requests of a test in the server's place. */
export function stubServer(answers: StubServer['answers']): StubServer {
  const server: StubServer = { answers, requests: [] };
  vi.stubGlobal('fetch', async (address: string, { method = 'GET', body, signal }: RequestInit = {}) => {
    const { pathname, search, searchParams } = new URL(address, 'http://studio.test');
    server.requests.push(`${method} ${pathname}${search}`);
    const answer = server.answers[`${method} ${pathname}`];
    if (!answer) throw new TypeError(`Nobody answers ${method} ${pathname}`);
    try {
      const content = await answer(body && JSON.parse(String(body)), searchParams);
      signal?.throwIfAborted();
      return content === undefined ? new Response(null, { status: 204 }) : Response.json(content);
    } catch (refusal) {
      signal?.throwIfAborted();
      const { message = '', code, status = 400 }: Partial<Error & { code: string; status: number }> = Object(refusal);
      return Response.json({ error: message, code }, { status });
    }
  });
  return server;
}
