/*
 * Follows one blur effect through setting, removing and toggling keys of its radius. The shared
 * `keyed` effect can serve several tests because each edit returns a new effect, or the same
 * object when nothing changes.
 */
import { expect, test } from 'vitest';
import type { KeyBezier } from '../keyframes/Keyframe';
import type { LayerEffect } from '../project/AnimationProject';
import { createEffect } from './createEffect';
import { effectParamsAt } from './effectParamsAt';
import { removeEffectKeyframe } from './removeEffectKeyframe';
import { setEffectKeyframe } from './setEffectKeyframe';
import { toggleEffectKeyframe } from './toggleEffectKeyframe';

const curve: KeyBezier = [0.2, 0, 0.8, 1];
/**
 * The later key is set first, so the order found in the first test comes from sorting and not from
 * the order of the calls.
 */
const keyed = setEffectKeyframe(
  setEffectKeyframe(createEffect('blur'), 'radius', 1, 20, 'ease-in', curve),
  'radius',
  0,
  10,
);

test('keys lie by time and are linear unless told otherwise', () => {
  expect(keyed.tracks.radius).toMatchObject([
    { time: 0, value: 10, easing: 'linear' },
    { time: 1, value: 20, easing: 'ease-in', bezier: curve },
  ]);
  // Keys leave the stored value alone: it is still the default 8, though the track runs from 10 to
  // 20.
  expect(keyed.params).toMatchObject({ radius: 8 });
});

test('a key at the same time keeps its id, easing and curve, which only null takes away', () => {
  const [, key] = keyed.tracks.radius;
  // Half a microsecond away still counts as the same time. The key is changed in place and takes
  // the new time, so no second key appears beside it.
  const changed = setEffectKeyframe(keyed, 'radius', 1 + 5e-7, 30);
  expect(changed.tracks.radius[1]).toEqual({ ...key, time: 1 + 5e-7, value: 30 });
  const { bezier: _, ...withoutCurve } = key;
  expect(setEffectKeyframe(keyed, 'radius', 1, 20, undefined, null).tracks.radius[1]).toEqual(withoutCurve);
  // The curve is a copy with equal numbers. Curves are compared by content, so this is no change
  // and the same effect comes back.
  expect(setEffectKeyframe(keyed, 'radius', 1, 20, 'ease-in', [...curve])).toBe(keyed);
});

test.each<[string, () => LayerEffect, string]>([
  ['a colour', () => setEffectKeyframe(createEffect('tint'), 'color', 0, 1), 'Этот параметр эффекта не поддерживает'],
  ['an unknown parameter', () => setEffectKeyframe(keyed, 'size', 0, 1), 'Этот параметр эффекта не поддерживает'],
  ['a time before the start', () => setEffectKeyframe(keyed, 'radius', -1, 1), 'Некорректный ключ эффекта.'],
  ['a value beyond the range', () => setEffectKeyframe(keyed, 'radius', 0, 65), 'Некорректный ключ эффекта.'],
  [
    'a curve that runs back in time',
    () => setEffectKeyframe(keyed, 'radius', 0, 1, 'linear', [2, 0, 0, 1]),
    'Некорректная кривая Безье.',
  ],
])('no key for %s', (_, edit, message) => expect(edit).toThrow(message));

test('without its last key a parameter rests where it was', () => {
  const [first, second] = keyed.tracks.radius;
  // One key remains, so the time 0.5 has no effect on the stored radius here.
  const one = removeEffectKeyframe(keyed, 'radius', second.id, 0.5);
  expect(one).toEqual({ ...keyed, tracks: { radius: [first] } });
  // No time is given, so the key's own value 10 becomes the stored radius in place of 8.
  expect(removeEffectKeyframe(one, 'radius', first.id)).toMatchObject({ params: { radius: 10 }, tracks: {} });
  // `toMatchObject` would let a leftover track pass, so the empty record is checked once more with
  // `toEqual`.
  expect(removeEffectKeyframe(one, 'radius', first.id).tracks).toEqual({});
  expect(removeEffectKeyframe(keyed, 'radius', 'other')).toBe(keyed);
});

test('a key added between two eased ones leaves the motion as it was', () => {
  const sharpening = setEffectKeyframe(keyed, 'radius', 2, 0);
  const halved = toggleEffectKeyframe(sharpening, 'radius', 1.5, 60);
  expect(halved.tracks.radius).toHaveLength(4);
  const radiusAt = (effect: LayerEffect, time: number) => Number(effectParamsAt(effect, time).params.radius);
  // The times lie before, on and after the new key at 1.5, so both halves of the parted stretch
  // are compared, to within 0.0005.
  for (const time of [1.2, 1.5, 1.9]) expect(radiusAt(halved, time)).toBeCloseTo(radiusAt(sharpening, time), 3);
});
