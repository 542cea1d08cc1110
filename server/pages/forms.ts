import type { FastifyInstance, FastifyRequest } from 'fastify';

/** What a form of the server's own pages brings. */
export interface Form {
  Body?: Partial<Record<string, string>>;
}

/** Lets the pages of `server` read forms. */
export function readForms(server: FastifyInstance): void {
  server.addContentTypeParser(
    'application/x-www-form-urlencoded',
    { parseAs: 'string', bodyLimit: 10_000 },
    async (_: FastifyRequest, body: string) => Object.fromEntries(new URLSearchParams(body)),
  );
}

/** A form of another site could sign its visitors in to an account of its own choice. */
export function isFromOwnPage({ headers, host }: FastifyRequest): boolean {
  return headers.origin?.replace(/^https?:\/\//, '') === host;
}
