import { clampChannel } from './normalizeColor';

/** A colour as people pick it: hue in degrees, chroma from 0, lightness and alpha from 0 to 1. */
export interface OkhclColor {
  readonly h: number;
  readonly c: number;
  readonly l: number;
  readonly a?: number | undefined;
}

export function normalizeOkhcl({ h, c, l, a = 1 }: OkhclColor): Readonly<Record<'h' | 'c' | 'l' | 'a', number>> {
  return { h: ((h % 360) + 360) % 360, c: Math.max(0, c), l: clampChannel(l), a: clampChannel(a) };
}
