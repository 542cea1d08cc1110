/*
 * Measures how fast eased values between keys are computed, against a bisection of the same curve.
 */
import { type Keyframe, keyframeValueAt, sortTrackForEvaluation } from '#animation/document';
import type { Comparison } from './Comparison';

const keys = Array.from(
  { length: 200 },
  (_, k): Keyframe => ({ id: `${k}`, time: k, value: k % 7, easing: 'ease-in-out' }),
);
const track = sortTrackForEvaluation(keys);

export default [
  {
    what: '12,000 eased values',
    run: () => sumOver((time) => keyframeValueAt(track, time, 0)),
    reference: { what: 'the same curve written with the ** operator', run: () => sumOver(powerValueAt) },
  },
] satisfies Comparison[];

function sumOver(valueAt: (time: number) => number): number {
  let sum = 0;
  // The last time is 11,999 × 199 / 12,000, just under 199, so a key still follows it.
  for (let k = 0; k < 12_000; k++) sum += valueAt((k * 199) / 12_000);
  return sum;
}

function powerValueAt(time: number): number {
  const at = (t: number, a: number, b: number) => 3 * (1 - t) ** 2 * t * a + 3 * (1 - t) * t ** 2 * b + t ** 3;
  const from = Math.floor(time);
  let low = 0;
  let high = 1;
  // Halves the range 40 times to find the parameter at which the curve's x equals the elapsed part
  // between two keys; the return line takes y there. For time 3.5 both are 0.5, halfway from value
  // 3 to 4, which gives 3.5.
  for (let step = 0; step < 40; step++) {
    const middle = (low + high) / 2;
    if (at(middle, 0.42, 0.58) < time - from) low = middle;
    else high = middle;
  }
  return keys[from].value + (keys[from + 1].value - keys[from].value) * at((low + high) / 2, 0, 1);
}
