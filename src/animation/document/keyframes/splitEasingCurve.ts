import { clamp } from '#basics';
import { isValidBezier, solveBezierX } from './easing';
import type { KeyBezier } from './Keyframe';

/**
 * Two curves that move as the given one does, before and after it has come to `progress` in time. Where one of them overshoots further than a curve may,
 * it is held within that; it is measured by `landing`, the share of the way in value at which the key between them lies, also beside the curve.
 * Nothing when both do, since then nothing would know the whole curve any more.
 */
export function splitEasingCurve(
  [x1, y1, x2, y2]: KeyBezier,
  progress: number,
  landing?: number,
): [first: KeyBezier, second: KeyBezier] | undefined {
  const t = solveBezierX(progress, x1, x2);
  const between = (from: Point, to: Point): Point => [from[0] + (to[0] - from[0]) * t, from[1] + (to[1] - from[1]) * t];
  const a = between([0, 0], [x1, y1]);
  const b = between([x1, y1], [x2, y2]);
  const c = between([x2, y2], [1, 1]);
  const d = between(a, b);
  const e = between(b, c);
  const middle = between(d, e);
  const value = landing ?? middle[1];
  const heightOf = (way: number) => (way && Number.isFinite(way) ? way : 1);
  const first = inUnitBox(a, d, [0, 0], middle);
  const second = inUnitBox(e, c, middle, [1, 1]);
  if (!isValidBezier(first) && !isValidBezier(second)) return undefined;
  return [
    isValidBezier(first) ? first : heldInRange(inUnitBox(a, d, [0, 0], middle, heightOf(value))),
    isValidBezier(second) ? second : heldInRange(inUnitBox(e, c, middle, [1, 1], heightOf(1 - value))),
  ];
}

type Point = [x: number, y: number];

/** Two control points as shares of the way between the ends of their curve, in value also of another `height`. */
function inUnitBox(control1: Point, control2: Point, from: Point, to: Point, height = to[1] - from[1]): KeyBezier {
  const width = to[0] - from[0];
  return [
    (control1[0] - from[0]) / width,
    (control1[1] - from[1]) / height,
    1 - (to[0] - control2[0]) / width,
    1 - (to[1] - control2[1]) / height,
  ];
}

/** The nearest curve that a key may have. */
export function heldInRange([x1, y1, x2, y2]: KeyBezier): KeyBezier {
  return [clamp(x1, 0, 1), clamp(y1, -2, 3), clamp(x2, 0, 1), clamp(y2, -2, 3)];
}
