/*
 * Checks how keys are written, replaced and removed on one property of a layer, and when a plain
 * value change touches a key, the static value or nothing. The tests share a bare layer and one
 * with keys at 1 and 2 seconds, so they rely on every edit leaving its input as it was.
 */
import { expect, test } from 'vitest';
import { createLayer } from '../project/createLayer';
import { createProject } from '../project/createProject';
import { removeKeyframe, setKeyframe, setPropertyValue } from './setKeyframe';

const layer = createLayer('star', createProject());
/**
 * The later key is set first, so the order by time has to come from sorting and not from
 * insertion.
 */
const keyed = setKeyframe(setKeyframe(layer, 'x', 2, 20, 'hold'), 'x', 1, 10, 'linear');

test('keys stand by time, and a new one eases on both ends', () => {
  const track = setKeyframe(keyed, 'x', 1.5, 15).tracks.x;
  expect(track?.map((key) => [key.time, key.value, key.easing])).toEqual([
    [1, 10, 'linear'],
    [1.5, 15, 'ease-in-out'],
    [2, 20, 'hold'],
  ]);
  expect(keyed.tracks.x).toHaveLength(2);
});

test('a key at the same time is replaced, its id, easing and curve kept', () => {
  const curved = { ...keyed, tracks: { x: keyed.tracks.x?.map((key) => ({ ...key, bezier: [0, 0, 1, 2] as const })) } };
  const [before] = curved.tracks.x ?? [];
  // The time is off by 0.4 microseconds, which still counts as the key at 1, yet the key takes on
  // the new time exactly.
  const [after] = setKeyframe(curved as unknown as typeof keyed, 'x', 1.0000004, 11).tracks.x ?? [];
  expect(after).toEqual({ ...before, time: 1.0000004, value: 11 });
});

test('a value between keys changes only when forced', () => {
  expect(setPropertyValue(keyed, 'x', 1.5, 99)).toBe(keyed);
  // A forced key comes out linear here, where `setKeyframe` without an easing would give
  // ease-in-out.
  expect(setPropertyValue(keyed, 'x', 1.5, 99, true).tracks.x?.[1]).toMatchObject({ value: 99, easing: 'linear' });
  expect(setPropertyValue(keyed, 'x', 2, 99).tracks.x?.[1]).toMatchObject({ value: 99, easing: 'hold' });
  expect(setPropertyValue(layer, 'x', 2, 99)).toEqual({ ...layer, x: 99 });
});

test('with its last key a property loses its track and keeps its static value', () => {
  const [first, second] = keyed.tracks.x ?? [];
  const bare = removeKeyframe(removeKeyframe(keyed, 'x', first.id), 'x', second.id);
  // An empty array left under `x` would fail this, so the entry itself has to go with the last
  // key.
  expect(bare).toEqual(layer);
});

test.each([
  ['time', Number.NaN, 1],
  ['time', -1, 1],
  ['value', 1, Number.POSITIVE_INFINITY],
])('an impossible %s is refused', (_, time, value) => {
  const message = 'Keyframes require a finite value and a non-negative time.';
  expect(() => setKeyframe(layer, 'x', time, value)).toThrow(message);
  expect(() => setPropertyValue(layer, 'x', time, value)).toThrow(message);
});
