import { isValidBezier } from './easing';
import type { KeyBezier } from './Keyframe';
import { splitEasingCurve } from './splitEasingCurve';

/** The curve that `splitEasingCurve` has parted into these two at `middle`, a share of the way in time and in value; nothing when they never were one. */
export function joinEasingCurves(
  first: KeyBezier,
  second: KeyBezier,
  [time, value]: readonly [time: number, value: number],
): KeyBezier | undefined {
  const before = time - first[2] * time;
  const after = second[0] * (1 - time);
  const t = before / (before + after);
  const joined: KeyBezier = [
    (first[0] * time) / t,
    (first[1] * value) / t,
    (time + second[2] * (1 - time) - t) / (1 - t),
    (value + second[3] * (1 - value) - t) / (1 - t),
  ];
  const halves = isValidBezier(joined) && splitEasingCurve(joined, time);
  return halves && isAlike(halves[0], first) && isAlike(halves[1], second) ? joined : undefined;
}

/** Whether nobody could tell two curves from each other. */
export function isAlike(one: KeyBezier, other: KeyBezier): boolean {
  return one.every((part, k) => Math.abs(part - other[k]) < 0.005);
}
