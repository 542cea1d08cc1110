import { clamp } from '#animation/document';
import { normalizeHexColor, parseRgbColor } from '#platform';

/** How opaque a colour is by itself, from 0 to 1. */
export function colorAlpha(text: string): number {
  const color = text.trim();
  if (/^(?:none|transparent)$/i.test(color)) return 0;
  if (/^#[\da-f]{8}$/i.test(color)) return Number.parseInt(color.slice(7), 16) / 255;
  if (/^#[\da-f]{4}$/i.test(color)) return Number.parseInt(color.slice(4), 16) / 15;
  return parseRgbColor(color)?.alpha ?? 1;
}

/** The colour with another alpha; one that is fully opaque keeps to six digits. */
export function colorWithAlpha(color: string, alpha: number): string {
  const level = Math.round((Number.isFinite(alpha) ? clamp(alpha, 0, 1) : 1) * 255);
  return normalizeHexColor(color) + (level === 255 ? '' : level.toString(16).padStart(2, '0'));
}
