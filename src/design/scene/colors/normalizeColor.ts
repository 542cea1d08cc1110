import { clamp } from '#basics';
import { BLACK } from '../defaults/paints';
import type { Color } from '../paints/Color';

/** Channels that are missing are 0, a missing alpha is 1. */
export function normalizeColor(color: Partial<Color> | null | undefined): Color {
  return { ...BLACK, ...color };
}

/** What is no number counts as 0. */
export function clampChannel(value: number): number {
  return clamp(value || 0, 0, 1);
}
