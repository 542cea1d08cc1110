import type { KeyBezier } from '#animation/document';
import { clamp, type Draft } from '#basics';

/** The first handle shapes the curve's start, the second its end. */
export type CurveHandle = 0 | 1;

/** What a curve's values may be: between both keys, or as far beyond them as a curve can lead. */
export function curveValueRange(mayOvershoot: boolean): [lowest: number, highest: number] {
  return mayOvershoot ? [-2, 3] : [0, 1];
}

/** The curve's control points with one handle moved by parts of the segment's time and value, as far as it may go. */
export function moveHandle(
  points: KeyBezier,
  handle: CurveHandle,
  dx: number,
  dy: number,
  mayOvershoot: boolean,
): KeyBezier {
  const moved: Draft<KeyBezier> = [...points];
  const [x, y] = handle ? ([2, 3] as const) : ([0, 1] as const);
  if (dx) moved[x] = shortened(clamp(points[x] + dx, 0, 1));
  if (dy) moved[y] = shortened(clamp(points[y] + dy, ...curveValueRange(mayOvershoot)));
  return moved;
}

function shortened(value: number): number {
  return Number(value.toFixed(4));
}
