import { createHash } from 'node:crypto';

/** How a page's policy names a script or a style that may stand in it. */
export function sourceHash(text: string): string {
  return `'sha256-${createHash('sha256').update(text).digest('base64')}'`;
}
