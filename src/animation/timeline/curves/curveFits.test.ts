/*
 * Checks inserting, smoothing, measuring and drawing keys by the motion that results as well as by
 * the keys. `track` builds the input and `valuesOf` plays it frame by frame, so a split or
 * smoothed curve can be judged without knowing its control points. Ranges and SVG paths are
 * compared with fixed figures.
 */
import { expect, test } from 'vitest';
import { easingPresets, type Keyframe, keyframeValueAt, type Track } from '#animation/document';
import { autoSmoothTangents } from './autoSmoothTangents';
import { insertKeyOnCurve } from './insertKeyOnCurve';
import { trackCurvePath } from './trackCurvePath';
import { trackValueRange } from './trackValueRange';

const context = { duration: 2, fps: 60, bounds: {} };

/**
 * `curve` is spread last, so its easing replaces the linear one.
 */
function track(...keys: [time: number, value: number, curve?: Partial<Keyframe>][]): Track {
  return keys.map(([time, value, curve]) => ({ id: `at ${time}`, time, value, easing: 'linear', ...curve }));
}

/**
 * 121 samples, because frames 0 to 120 at 60 fps take in both ends of the two seconds.
 */
function valuesOf(keys: Track): number[] {
  return Array.from({ length: 121 }, (_, frame) => keyframeValueAt(keys, frame / 60, 0));
}

test.each(easingPresets)('a key put on the curve $id leaves the motion as it was', ({ id, easing, bezier }) => {
  const keys = track([0.2, 100, { easing, ...(bezier && { bezier }) }], [1.7, -40]);
  // Close to the value of a neighbour a half of these curves would overshoot further than a curve may.
  const time = id === 'anticipate' ? 1.4 : 0.5;
  // Both times lie on a frame (30 or 84), so snapping doesn't carry the key off the curve, which
  // would prevent the split.
  const { keys: parted, inserted } = insertKeyOnCurve(keys, time, keyframeValueAt(keys, time, 0), context, 'new');
  expect(inserted).toBe(true);
  expect(parted.map(({ id }) => id)).toEqual(['at 0.2', 'new', 'at 1.7']);
  const motion = valuesOf(keys);
  for (const [frame, value] of valuesOf(parted).entries()) expect(value).toBeCloseTo(motion[frame], 5);
});

test('a key beside the curve leaves the easings of its neighbours, and a keyed frame gets no second key', () => {
  const keys = track([0, 0, { easing: 'ease-in' }], [1, 100]);
  expect(insertKeyOnCurve(keys, 0.5, 90, context, 'new').keys).toEqual([
    keys[0],
    { id: 'new', time: 0.5, value: 90, easing: 'ease-in-out' },
    keys[1],
  ]);
  // 1.001 s is frame 60.06, which snaps to 60, where `at 1` already stands.
  expect(insertKeyOnCurve(keys, 1.001, 5, context)).toEqual({ keys, id: 'at 1', inserted: false });
});

test('a value that leaves its bounds on the curve is held to them, without a new curve', () => {
  const keys = track([0, 0, { bezier: [0.34, 1.56, 0.64, 1] }], [1, 100]);
  const { keys: result } = insertKeyOnCurve(
    keys,
    0.5,
    keyframeValueAt(keys, 0.5, 0),
    { ...context, bounds: { max: 100 } },
    'new',
  );
  expect(result[1]).toMatchObject({ value: 100, easing: 'ease-in-out' });
  // The same object, not a copy: a split would have replaced the key before the new one.
  expect(result[0]).toBe(keys[0]);
});

test('smoothed keys are passed without a bend and without overshoot', () => {
  const smooth = autoSmoothTangents(track([0, 0], [0.3, 80, { easing: 'hold' }], [0.6, 100], [1.2, 20], [2, 20]));
  expect(smooth[3].bezier).toEqual([1 / 3, 0, 2 / 3, 1]);
  const values = valuesOf(smooth);
  // Exactly 100, since frame 36 falls on the peak key at 0.6 s and the slope there is 0.
  expect(Math.max(...values)).toBe(100);
  expect(Math.min(...values)).toBe(0);
  // `speeds[k]` is the change from frame k to k + 1, so 17 and 18 meet at frame 18. The slopes
  // beside that key, 266.7 and 66.7 per second, are joined at 106.7, about 1.8 a frame.
  const speeds = values.slice(1).map((value, k) => value - values[k]);
  // Frame 18 is the second key; there the speed before and after differs by no more than from frame to frame elsewhere.
  expect(Math.abs(speeds[18] - speeds[17])).toBeLessThan(1);
});

test('two smoothed keys are joined by a straight line, keys at one time stay as they are', () => {
  // `1 - 1 / 3` isn't the same floating-point number as `2 / 3`, and `toEqual` allows no rounding.
  expect(autoSmoothTangents(track([0, 0], [1, 9]))[0].bezier).toEqual([1 / 3, 1 / 3, 2 / 3, 1 - 1 / 3]);
  const doubled = track([1, 0], [1, 9]);
  expect(autoSmoothTangents(doubled)).toEqual(doubled);
});

// The margin is 0.18 of the spread. A single key at 10 has none, so a fifth of its value counts:
// 0.18 × 2 = 0.36. The overshooting curve turns at about 109.8, which adds about 19.8 on both
// sides.
test.each<[string, Track, { min?: number; max?: number }, number, number]>([
  ['one key', track([0, 10]), {}, 9.64, 10.36],
  ['no key', [], {}, -0.18, 0.18],
  ['values that fill their bounds', track([0, 0], [1, 100]), { min: 0, max: 100 }, 0, 100],
  ['bounds without room', track([0, 5]), { min: 5, max: 5 }, 4.5, 5.5],
  ['a curve that overshoots', track([0, 0, { bezier: [0.34, 1.56, 0.64, 1] }], [1, 100]), {}, -19.76, 129.52],
])('the range of %s', (_, keys, bounds, min, max) => {
  const range = trackValueRange(keys, 0, bounds);
  expect(range.min).toBeCloseTo(min, 1);
  expect(range.max).toBeCloseTo(max, 1);
});

test('a track is drawn from the start to the end, with steps where it holds', () => {
  const keys = track([0.5, 1, { easing: 'hold' }], [1, 2, { easing: 'ease-in' }], [1.5, 4], [1.75, 6]);
  const draw = (track: Track) =>
    trackCurvePath(
      track,
      2,
      7,
      (time) => time * 100,
      (value) => -value,
    );
  // The first value is held from 0 to the first key and the last one up to 200. The ease-in's
  // first control point is at 1 + 0.5 × 0.42 = 1.21 s, hence 121.
  expect(draw(keys)).toBe('M0 -1L50 -1H100V-2C121 -2 150 -4 150 -4L175 -6H200');
  expect(draw([])).toBe('M0 -7H200');
});
