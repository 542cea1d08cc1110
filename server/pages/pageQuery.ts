import type { FastifyRequest } from 'fastify';

/** The values in a page's address, each as one text. */
export function pageQuery({ url }: FastifyRequest): Partial<Record<string, string>> {
  return Object.fromEntries(searchParams(url));
}

/** The query of a link to the same page that changes only these values. */
export function queryWith(request: FastifyRequest, changes: Record<string, string>): string {
  return `?${new URLSearchParams({ ...Object.fromEntries(searchParams(request.url)), ...changes })}`;
}

function searchParams(url: string): URLSearchParams {
  return new URL(url, 'http://page').searchParams;
}
