import type { KeyBezier } from './Keyframe';
import { heldInRange, splitEasingCurve } from './splitEasingCurve';

/** The curve that `splitEasingCurve` has parted into these two at `middle`, a share of the way in time and in value; nothing when they never were one. */
export function joinEasingCurves(
  first: KeyBezier,
  second: KeyBezier,
  [time, value]: readonly [time: number, value: number],
): KeyBezier | undefined {
  const before = time - first[2] * time;
  const after = second[0] * (1 - time);
  const t = before / (before + after);
  const [x1, x2] = [(first[0] * time) / t, (time + second[2] * (1 - time) - t) / (1 - t)];
  const [y1, y2] = wholeCurve(first[1] * value, first[3] * value, t);
  const [beforeY2, beforeY1] = wholeCurve((1 - second[3]) * (1 - value), (1 - second[1]) * (1 - value), 1 - t);
  // A half that was held within what a curve may be has forgotten how far it went, which the other one still knows.
  const joined = [
    [y1, 1 - beforeY2],
    [1 - beforeY1, 1 - beforeY2],
    [y1, y2],
  ].map((ys) => heldInRange([x1, ys[0], x2, ys[1]]));
  const differences = joined.map((curve) => {
    const halves = splitEasingCurve(curve, time);
    return halves ? Math.max(difference(halves[0], first), difference(halves[1], second)) : Number.POSITIVE_INFINITY;
  });
  const least = Math.min(...differences);
  return least < unseen ? joined[differences.indexOf(least)] : undefined;
}

/** One coordinate of the inner control points of a curve whose part up to parameter `t` has these. */
function wholeCurve(control1: number, control2: number, t: number): [number, number] {
  const whole1 = control1 / t;
  const middle = (control2 - control1 * (1 - t)) / t;
  return [whole1, (middle - whole1 * (1 - t)) / t];
}

/** Whether nobody could tell two curves from each other. */
export function isAlike(one: KeyBezier, other: KeyBezier): boolean {
  return difference(one, other) < unseen;
}

function difference(one: KeyBezier, other: KeyBezier): number {
  return Math.max(...one.map((part, k) => Math.abs(part - other[k])));
}

const unseen = 0.005;
