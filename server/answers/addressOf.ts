import { isIPv6 } from 'node:net';
import type { FastifyRequest } from 'fastify';

/**
 * The network address of a visitor, for whatever counts or takes turns by it. Behind a proxy it is the one that the proxy names.
 * One line has all IPv6 addresses with the same first 64 bits. Who has gone already has none.
 */
export function addressOf({ ip = '' }: Partial<Pick<FastifyRequest, 'ip'>>): string {
  if (!isIPv6(ip)) return ip;
  const groups = groupsOf(ip);
  const isMapped = groups.slice(0, 6).join() === '0,0,0,0,0,65535';
  if (isMapped)
    return groups
      .slice(6)
      .flatMap((group) => [group >> 8, group & 255])
      .join('.');
  return `${groups
    .slice(0, 4)
    .map((group) => group.toString(16))
    .join(':')}::`;
}

/** The eight numbers that an IPv6 address stands for. It may leave out zeros, and end like an IPv4 one. */
function groupsOf(ip: string): number[] {
  const [start, end] = ip
    .replace(/%.*/, '')
    .replace(/(\d+)\.(\d+)\.(\d+)\.(\d+)$/, (_, a, b, c, d) =>
      [256 * Number(a) + Number(b), 256 * Number(c) + Number(d)].map((group) => group.toString(16)).join(':'),
    )
    .split('::')
    .map((part) => (part ? part.split(':').map((group) => Number.parseInt(group, 16)) : []));
  return end ? [...start, ...Array(8 - start.length - end.length).fill(0), ...end] : start;
}
