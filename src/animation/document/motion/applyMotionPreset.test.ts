/*
 * Checks applyMotionPreset against worked key values for a layer shown in a three-second
 * composition. keysOf boils a result down to rounded time, value and easing, which the table and
 * the cycle and strength tests compare. The other tests look at the layer itself: which tracks and
 * ids it keeps, when it comes back unchanged and which input makes the call throw.
 */
import { expect, test } from 'vitest';
import type { AnimatableProperty, Layer } from '../project/AnimationProject';
import { createLayer } from '../project/createLayer';
import { createProject } from '../project/createProject';
import { applyMotionPreset, type MotionOptions } from './applyMotionPreset';
import { motionPresets } from './motionPresets';

/**
 * The slide case shows this layer's usual travel: 100 − 49.6 = 50.4 px, which is 0.35 times a
 * longer side of 144 px.
 */
const layer = createLayer('rectangle', createProject(), { id: 'a', x: 100, y: 200 });

/**
 * Gives undefined when the property has no track afterwards. Key ids are left out here, as a test
 * of their own covers them.
 */
function keysOf(preset: string, property: AnimatableProperty, given: Partial<Layer> = {}, options?: MotionOptions) {
  const { tracks } = applyMotionPreset({ ...layer, ...given }, preset, 3, options);
  return tracks[property]?.map(({ time, value, easing }) => [round(time), round(value), easing]);
}

const round = (value: number) => Number(value.toFixed(6));

// Float: 0.35 × 20 = 7 px is raised to the least travel of 16, and 0.6 × 16 = 9.6 gives 190.4.
// Flip: 60 × (1 − 2 × 2) = −180, which storableValue turns into −100. Pop-out: the exit takes the
// last 0.8 s, so its mark at 0.28 falls on 2.2 + 0.28 × 0.8 = 2.424 s, with 2 × (1 + 0.12 × 3) =
// 2.72.
test.each<[string, AnimatableProperty, Partial<Layer>, MotionOptions, unknown]>([
  [
    'float',
    'y',
    { width: 20, height: 20, inPoint: 1, outPoint: 3 },
    {},
    [
      [1, 200, 'ease-in-out'],
      [1.5, 190.4, 'ease-in-out'],
      [2, 200, 'ease-in-out'],
      [2.5, 209.6, 'ease-in-out'],
      [3, 200, 'ease-in-out'],
    ],
  ],
  [
    'flip',
    'scaleX',
    { scaleX: 60 },
    { strength: 2 },
    [
      [0, 60, 'ease-in-out'],
      [1.5, -100, 'ease-in-out'],
      [3, 60, 'ease-in-out'],
    ],
  ],
  [
    'spin',
    'rotation',
    { rotation: 5 },
    { cycles: 3, strength: 0.5 },
    [
      [0, 5, 'linear'],
      [3, 1085, 'linear'],
    ],
  ],
  [
    'fade-in',
    'opacity',
    { opacity: 80 },
    {},
    [
      [0, 0, 'ease-out'],
      [0.8, 80, 'ease-in-out'],
      [3, 80, 'ease-in-out'],
    ],
  ],
  [
    'fade-out',
    'opacity',
    { opacity: 80 },
    { strength: 0.5, cycles: 4 },
    [
      [0, 80, 'hold'],
      [2.2, 80, 'ease-in'],
      [3, 40, 'ease-in-out'],
    ],
  ],
  [
    'slide-in-left',
    'x',
    { inPoint: 2 },
    {},
    [
      [2, 49.6, 'ease-out'],
      [2.4, 100, 'ease-in-out'],
      [3, 100, 'ease-in-out'],
    ],
  ],
  [
    'pop-out',
    'scaleY',
    { scaleY: 2 },
    { strength: 3 },
    [
      [0, 2, 'hold'],
      [2.2, 2, 'ease-out'],
      [2.424, 2.72, 'ease-in'],
      [3, 0, 'ease-in-out'],
    ],
  ],
])('%s moves %s', (preset, property, given, options, expected) => {
  expect(keysOf(preset, property, given, options)).toEqual(expected);
});

test('cycles share a key where they meet, and the next one decides how it goes on', () => {
  // Three cycles of five keys share two meeting points: 15 − 2 = 13.
  expect(keysOf('float', 'y', {}, { cycles: 3 })).toHaveLength(13);
  // Both cycles have a key at 1.5 s. The second one's replaces the first one's in its place in the
  // order, so index 7 has the ease-out with which a bounce starts.
  expect(keysOf('bounce', 'y', {}, { cycles: 2 })?.[7]).toEqual([1.5, 200, 'ease-out']);
  const orbit = keysOf('orbit', 'y');
  // Step 8 is a quarter of the way round, where the sine is 1: 200 + 0.7 × 50.4 = 235.28. Step 32
  // takes the angle of step 0 and so ends on exactly 200.
  expect([orbit?.length, orbit?.[8][1], orbit?.[32][1]]).toEqual([33, 235.28, 200]);
});

test('without strength every preset leaves the layer as it rests', () => {
  for (const { id, properties } of motionPresets)
    for (const property of properties)
      for (const [, value] of keysOf(id, property, {}, { strength: 0 }) ?? []) expect(value).toBe(layer[property]);
});

test('only the keys of the preset are replaced, under ids that can be told beforehand', () => {
  const key = { id: 'k', time: 0, value: 1, easing: 'linear' } as const;
  // The id has 50 characters because key ids take just the first 40 of them.
  const keyed: Layer = { ...layer, id: 'a'.repeat(50), tracks: { x: [key], scaleX: [key] } };
  const { tracks } = applyMotionPreset(keyed, 'pulse', 3);
  expect(tracks.x).toBe(keyed.tracks.x);
  expect(tracks.scaleX?.map(({ id }) => id)).toEqual([0, 1, 2].map((k) => `${'a'.repeat(40)}_p_pulse_scaleX_${k}`));
});

test('a layer that never shows comes back itself, whatever else is wrong with it', () => {
  // In the second case y is NaN, which would throw if the base were checked before the time span.
  for (const given of [{ inPoint: 3 }, { inPoint: 1, outPoint: 1, y: Number.NaN }]) {
    const hidden = { ...layer, ...given };
    expect(applyMotionPreset(hidden, 'float', 3)).toBe(hidden);
  }
});

test.each<[string, Partial<Layer>, number, string]>([
  ['constructor', {}, 3, 'Unknown motion preset: constructor'],
  ['float', {}, Number.NaN, 'Motion presets require a finite, non-negative duration.'],
  ['float', { y: Number.NaN }, 3, 'Motion presets require a finite base y.'],
  ['flip', { scaleX: 1e308 }, 3, 'Motion preset exceeds finite numeric limits.'],
])('%s on %o for %d s is refused', (preset, given, duration, message) => {
  // The flip needs this strength to overflow: 1e308 × (1 − 2 × 3) is beyond the finite range,
  // while at strength 1 it would be −1e308.
  expect(() => applyMotionPreset({ ...layer, ...given }, preset, duration, { strength: 3 })).toThrow(message);
});
