import { clamp } from '#basics';
import type { EasingName, KeyBezier } from './Keyframe';

/** The curve of each named easing; "hold" has none. */
export const easingCurves: Record<Exclude<EasingName, 'hold'>, KeyBezier> = {
  linear: [0, 0, 1, 1],
  'ease-in': [0.42, 0, 1, 1],
  'ease-out': [0, 0, 0.58, 1],
  'ease-in-out': [0.42, 0, 0.58, 1],
};

/** How far a segment's value has come when its time has come to `progress`; a bezier may lead below 0 or above 1. */
export function easingProgress(progress: number, easing: EasingName, bezier?: KeyBezier): number {
  if (bezier && !isValidBezier(bezier)) throw new Error(invalidBezierMessage);
  const time = clamp(progress, 0, 1);
  if (time === 0 || time === 1) return time;
  if (easing === 'hold') return 0;
  if (easing === 'linear' && !bezier) return time;
  const [x1, y1, x2, y2] = bezier ?? easingCurves[easing];
  return cubicBezierAt(solveBezierX(time, x1, x2), y1, y2);
}

/** Four finite numbers: both x within 0 to 1, both y within −2 to 3, so that a value may overshoot. */
export function isValidBezier(value: unknown): value is KeyBezier {
  if (!Array.isArray(value) || value.length !== 4 || !value.every(Number.isFinite)) return false;
  const [x1, y1, x2, y2] = value;
  return x1 >= 0 && x1 <= 1 && x2 >= 0 && x2 <= 1 && y1 >= -2 && y1 <= 3 && y2 >= -2 && y2 <= 3;
}

export const invalidBezierMessage = 'Некорректная кривая Безье.';

/** One coordinate, at parameter `t`, of the curve from 0 to 1 with the inner control values `a` and `b`. */
export function cubicBezierAt(t: number, a: number, b: number): number {
  const rest = 1 - t;
  return 3 * rest * rest * t * a + 3 * rest * t * t * b + t * t * t;
}

/** The parameter at which the curve's x is `x`. Always 40 halvings, so that every device gets the same picture. */
export function solveBezierX(x: number, x1: number, x2: number): number {
  if (x === solved.x && x1 === solved.x1 && x2 === solved.x2) return solved.t;
  let low = 0;
  let high = 1;
  for (let step = 0; step < 40; step++) {
    const middle = (low + high) / 2;
    if (cubicBezierAt(middle, x1, x2) < x) low = middle;
    else high = middle;
  }
  solved = { x, x1, x2, t: (low + high) / 2 };
  return solved.t;
}

/** The last answer. A layer's properties are mostly keyed together, and then ask the same one after the other. */
let solved = { x: Number.NaN, x1: 0, x2: 0, t: 0 };
