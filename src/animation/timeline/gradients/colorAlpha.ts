import { hexByte, readColor } from '#basics';
import { normalizeHexColor } from '#platform';

/** How opaque a colour is by itself, from 0 to 1. */
export function colorAlpha(color: string): number {
  return /^\s*(?:none|transparent)\s*$/i.test(color) ? 0 : (readColor(color)?.[3] ?? 1);
}

/** The colour with another alpha; one that is fully opaque keeps to six digits. */
export function colorWithAlpha(color: string, alpha: number): string {
  const digits = hexByte(Number.isFinite(alpha) ? alpha * 255 : 255);
  return normalizeHexColor(color) + (digits === 'ff' ? '' : digits);
}
