/*
 * Checks how stored values, keys and the catalogue's defaults combine into what an effect shows,
 * with the blur radius (default 8, at most 64) as the example.
 */
import { expect, test } from 'vitest';
import type { Track } from '../keyframes/Keyframe';
import { createEffect } from './createEffect';
import { effectParamsAt } from './effectParamsAt';

/**
 * The track climbs by 500 a second: at 0.1 it gives 50, at 0.9 it gives 450, which is cut to 64.
 */
const rising: Track = [
  { id: 'a', time: 0, value: 0, easing: 'linear' },
  { id: 'b', time: 1, value: 500, easing: 'linear' },
];

test.each<[string, number | string, Track | undefined, number, number]>([
  ['as stored', 3, undefined, 1, 3],
  ['the default for a stored text', '3', undefined, 1, 8],
  ['the default for what is no number', Number.NaN, undefined, 1, 8],
  ['within its range when stored beyond it', 1000, undefined, 1, 64],
  ['from its keys', 3, rising, 0.1, 50],
  ['within its range when its keys lead beyond it', 3, rising, 0.9, 64],
])('a number is %s', (_, stored, track, time, value) => {
  const effect = { ...createEffect('blur'), params: { radius: stored }, tracks: track ? { radius: track } : {} };
  expect(effectParamsAt(effect, time).params).toMatchObject({ radius: value });
  expect(effect.params.radius).toBe(stored);
});

// `toBe` asks for the same object, so callers can tell by identity that nothing changed.
test('an effect that stands still is given back itself, at every frame', () => {
  const effect = createEffect('shadow');
  expect(effectParamsAt(effect, 1)).toBe(effect);
});
