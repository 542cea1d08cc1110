/*
 * Checks where a dropped row lands in the stack and how layers are offset together with their
 * keys. The array runs from bottom to top, so a row dropped above another comes after it in the
 * array.
 */
import { expect, test } from 'vitest';
import { createLayer, createProject, type Layer, offsetLayers } from '#animation/document';
import { moveLayerRelative } from './moveLayerRelative';

const shape = (changes: Partial<Layer>) => createLayer('rectangle', createProject(), changes);

/** From bottom to top; `b` is locked. */
const stack = ['a', 'b', 'c', 'd'].map((id) => shape({ id, locked: id === 'b' }));

test.each([
  ['above the top row', 'a', 'd', true, 'bcda'],
  ['below the bottom row', 'd', 'a', false, 'dabc'],
  ['above a locked row', 'd', 'b', true, 'abdc'],
  ['onto itself', 'c', 'c', true, 'abcd'],
  ['when it is locked', 'b', 'd', true, 'abcd'],
  ['where it is already', 'd', 'c', true, 'abcd'],
  ['beside a layer that is gone', 'a', 'x', true, 'abcd'],
])('a row dropped %s', (_, dragged, target, before, expected) => {
  const moved = moveLayerRelative(stack, dragged, target, before);
  expect(moved.map(({ id }) => id).join('')).toBe(expected);
  // A drop that changes nothing has to return the very same array, not an equal copy.
  expect(moved === stack).toBe(expected === 'abcd');
});

test('layers move with the keys of their position, and never out of what a file can hold', () => {
  const x = [{ id: 'k', time: 0, value: 10, easing: 'linear' as const }];
  // 99,990 + 16 would be 100,006 and is held at 100,000, while the key goes from 10 to 26 in full.
  const [moved] = offsetLayers([shape({ x: 99_990, y: 5, tracks: { x } })], [16, 16]);
  expect(moved).toMatchObject({ x: 100_000, y: 21, tracks: { x: [{ value: 26 }] } });
});
