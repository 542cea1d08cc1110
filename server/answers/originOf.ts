import type { FastifyRequest } from 'fastify';

/**
 * The server's own address, as the asker reached it. A proxy may hand on another host and protocol, so a browser is believed first: when it says
 * that a page of this very address asks, `Origin` is that address, and no page can set either header.
 */
export function originOf({ headers, protocol, host }: Pick<FastifyRequest, 'headers' | 'protocol' | 'host'>): string {
  const isOwnPage = headers['sec-fetch-site'] === 'same-origin';
  return (isOwnPage && headers.origin) || `${protocol}://${host}`;
}

/** Whether the asker came over HTTPS, also where the proxy doesn't say so. */
export function isSecure(request: FastifyRequest): boolean {
  return originOf(request).startsWith('https:');
}
