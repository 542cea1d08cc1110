import { isValidBezier, solveBezierX } from './easing';
import type { KeyBezier } from './Keyframe';

/**
 * Two curves that move as the given one does, before and after it has come to `progress` in time.
 * Nothing when there are none: where the value is just at an end of the segment, or when a half would leave what a curve may be.
 */
export function splitEasingCurve(
  [x1, y1, x2, y2]: KeyBezier,
  progress: number,
): [first: KeyBezier, second: KeyBezier] | undefined {
  const t = solveBezierX(progress, x1, x2);
  const between = (from: Point, to: Point): Point => [from[0] + (to[0] - from[0]) * t, from[1] + (to[1] - from[1]) * t];
  const a = between([0, 0], [x1, y1]);
  const b = between([x1, y1], [x2, y2]);
  const c = between([x2, y2], [1, 1]);
  const d = between(a, b);
  const e = between(b, c);
  const middle = between(d, e);
  if (Math.abs(middle[1]) < 1e-10 || Math.abs(1 - middle[1]) < 1e-10) return undefined;
  const first = inUnitBox(a, d, [0, 0], middle);
  const second = inUnitBox(e, c, middle, [1, 1]);
  return isValidBezier(first) && isValidBezier(second) ? [first, second] : undefined;
}

type Point = [x: number, y: number];

/** Two control points, as shares of the way between the ends of their curve. */
function inUnitBox(control1: Point, control2: Point, from: Point, to: Point): KeyBezier {
  const share = (point: Point, axis: 0 | 1) => (point[axis] - from[axis]) / (to[axis] - from[axis]);
  return [share(control1, 0), share(control1, 1), share(control2, 0), share(control2, 1)];
}
