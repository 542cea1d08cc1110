/*
 * Checks values against fixed numbers, both on plain tracks and on copies prepared by
 * `sortTrackForEvaluation`, and then the cases without keys, with one key and with keys out of
 * order.
 */
import { expect, test } from 'vitest';
import type { EasingName, KeyBezier, Track } from './Keyframe';
import { keyframeValueAt, sortTrackForEvaluation } from './keyframeValueAt';

/**
 * From 0 to 100 within one second, so a value reads as the percentage of the way. Only the first
 * key's easing matters.
 */
function twoKeys(easing: EasingName, bezier?: KeyBezier): Track {
  const first = { id: 'a', time: 0, value: 0, easing };
  return [bezier ? { ...first, bezier } : first, { id: 'b', time: 1, value: 100, easing: 'linear' }];
}

// The two rows near the end of a hold enclose the tolerance of 1e-9 s: 0.999999 is 1e-6 too early
// and still held, while 1 - 2 ** -52 counts as arrived.
test.each<[string, Track, number, number]>([
  ['before the first key', twoKeys('linear'), -1, 0],
  ['after the last key', twoKeys('linear'), 2, 100],
  ['half way, eased on both ends', twoKeys('ease-in-out'), 0.5, 50],
  ['a quarter of the way, eased on both ends', twoKeys('ease-in-out'), 0.25, 12.9162],
  ['eased in', twoKeys('ease-in'), 0.5, 31.5357],
  ['eased out', twoKeys('ease-out'), 0.5, 68.4643],
  ['held until just before the next key', twoKeys('hold'), 0.999999, 0],
  ['held, at the next key', twoKeys('hold'), 1, 100],
  ['held, at a next key that arithmetic has put after its frame', twoKeys('hold'), 1 - 2 ** -52, 100],
  ['held in spite of a curve', twoKeys('hold', [0.34, 1.56, 0.64, 1]), 0.5, 0],
  ['beyond the next value by its curve', twoKeys('linear', [0.34, 1.56, 0.64, 1]), 0.5, 108.74],
  ['below the first value by its curve', twoKeys('linear', [0.36, -0.56, 0.66, 1]), 0.2, -11.46],
])('a value %s', (_, track, time, value) => {
  expect(keyframeValueAt(track, time, 7)).toBeCloseTo(value, 2);
  // The prepared copy is searched as it is, the plain track is sorted at the call; both have to
  // agree.
  expect(keyframeValueAt(sortTrackForEvaluation(track), time, 7)).toBeCloseTo(value, 2);
});

test('without keys the fallback counts, and one key counts always', () => {
  expect(keyframeValueAt(undefined, 1, 7)).toBe(7);
  expect(keyframeValueAt([], 1, 7)).toBe(7);
  expect(keyframeValueAt([{ id: 'a', time: 1, value: 5, easing: 'hold' }], 0, 7)).toBe(5);
});

test('an unsorted track evaluates as if sorted and keeps its order', () => {
  const track = twoKeys('linear').toReversed();
  expect(keyframeValueAt(track, 0.25, 0)).toBe(25);
  expect(track.map((key) => key.id)).toEqual(['b', 'a']);
});
