/*
 * Checks the dock's calculations without drawing it: which keys count around the playhead, which
 * preset a curve matches and how values are written. Positions are given in frames at 60 per
 * second and turned into seconds for the call.
 */
import { expect, test } from 'vitest';
import { createLayer, createProject, type KeyBezier, type Track } from '#animation/document';
import { dockKeysOf } from './dockKeysOf';
import { keyframeDockGroups } from './keyframeDockGroups';
import { matchingPreset } from './matchingPreset';

/**
 * The id carries the frame, so an expected list such as `at 10` shows directly which key was
 * found.
 */
const keysAt = (...frames: number[]): Track =>
  frames.map((frame) => ({ id: `at ${frame}`, time: frame / 60, value: 0, easing: 'linear' }));
const layer = createLayer('star', createProject(), { tracks: { x: keysAt(10, 30), y: keysAt(20, 30) } });

// At frame 29.6 both last keys count as being at the playhead, but no way leads on from them, so
// the references are the keys before, at 10 and 20.
test.each([
  ['before all keys', 0, { isKeyed: false, hasPrevious: false, hasNext: true }, ['at 10', 'at 20']],
  ['where only x is keyed', 10, { isKeyed: false, hasPrevious: false, hasNext: true }, ['at 10', 'at 20']],
  ['0.4 frames before the last keys', 29.6, { isKeyed: true, hasPrevious: true, hasNext: false }, ['at 10', 'at 20']],
  ['0.6 frames after them', 30.6, { isKeyed: false, hasPrevious: true, hasNext: false }, ['at 10', 'at 20']],
  ['between them', 25, { isKeyed: false, hasPrevious: true, hasNext: true }, ['at 10', 'at 20']],
])('position keys %s', (_, frame, state, references) => {
  const keys = dockKeysOf(layer, 'position', frame / 60, 60);
  expect(keys).toMatchObject(state);
  expect(keys.references.map(({ id }) => id)).toEqual(references);
});

// At frame 30 the last y key stays because x goes on from the same frame. At 60 only x still has a
// way, from 50 to 90. At 90 that way has ended, and y ended too early to count.
test.each([
  ['while x goes on', 30, ['x at 30', 'y at 30']],
  ['after y has ended', 60, ['x at 50']],
  ['where x ends, long after y', 90, ['x at 50']],
])('a curve is for the ways around the playhead alone, %s', (_, frame, references) => {
  const uneven = { ...layer, tracks: { x: keysAt(10, 30, 50, 90), y: keysAt(10, 30) } };
  const keys = dockKeysOf(uneven, 'position', frame / 60, 60);
  expect(keys.references.map(({ property, id }) => `${property} ${id}`)).toEqual(references);
});

// Each number may be off by less than 0.01, so 1.005 still passes as `snap` and 1.02 does not.
test.each<[string | undefined, KeyBezier | undefined]>([
  ['linear', undefined],
  ['snap', [0.16, 1, 0.3, 1.005]],
  [undefined, [0.16, 1, 0.3, 1.02]],
])('a linear key matches %s when its curve is %o', (id, bezier) =>
  expect(matchingPreset({ easing: 'linear', ...(bezier && { bezier }) })?.id).toBe(id),
);

test('values read as people write them', () => {
  const pose = { ...layer, x: 12.4, y: -3.6, rotation: 12.04, scaleX: 1.5, scaleY: 0.999, opacity: 49.7 };
  const texts = keyframeDockGroups.map(({ valueText }) => valueText(pose));
  expect(texts).toEqual(['X 12 · Y -4', '12°', '150% · 100%', '50%', '0 · 0']);
});
