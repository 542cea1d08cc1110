/*
 * Checks what the validator accepts, what it returns and which message each kind of wrong data
 * gets. The blur and tint effects at the top are valid, and most refused cases spoil one detail of
 * them, so that the expected rule is the one that fails. The composition lasts 1 second
 * throughout.
 */
import { expect, test } from 'vitest';
import type { Keyframe } from '../keyframes/Keyframe';
import type { LayerEffect } from '../project/AnimationProject';
import { createEffect } from './createEffect';
import { validateLayerEffects } from './validateLayerEffects';

/**
 * A key exactly at the end of the composition is still allowed.
 */
const key: Keyframe = { id: 'a', time: 1, value: 5, easing: 'linear' };
/**
 * The curve's last number is 3: a curve may overshoot in value, though not run back in time. It
 * lies at 0 but is listed second below, so the track has to be sorted.
 */
const curved: Keyframe = { id: 'b', time: 0, value: 6, easing: 'ease-in', bezier: [0, 0, 1, 3] };
const blur: LayerEffect = { ...createEffect('blur'), id: 'blur', tracks: { radius: [key, curved] } };
const tint = createEffect('tint');

test('effects come back in their stored form, and are left as they were', () => {
  const shadow = createEffect('shadow');
  const reversed = Object.fromEntries(Object.entries(shadow.params).reverse());
  const checked = validateLayerEffects([blur, { ...shadow, params: reversed }], 1);
  expect(checked).toEqual([{ ...blur, tracks: { radius: [curved, key] } }, shadow]);
  // `toEqual` ignores the order of fields, so the names are compared as lists to prove the
  // catalogue's order.
  expect(Object.keys(checked[1].params)).toEqual(Object.keys(shadow.params));
  // Sorting must work on a copy, or the caller's own track would be reordered.
  expect(blur.tracks.radius).toEqual([key, curved]);
});

test('copies get ids of their own', () => {
  const [copy] = validateLayerEffects([blur], 1, true);
  const ids = [copy.id, ...copy.tracks.radius.map(({ id }) => id)];
  // Three new ids and the three old ones make six only if no new id repeats another or an old one.
  expect(new Set([...ids, 'blur', 'a', 'b']).size).toBe(6);
});

test.each([
  ['four-color-gradient', ['x1', 'y1', 'x2', 'y2', 'x3', 'y3', 'x4', 'y4']],
  ['echo-trail', ['intensity']],
])('a stored %s may lack all of its later parameters, but not a part of them', (type, later) => {
  const effect = createEffect(type);
  const params = Object.fromEntries(Object.entries(effect.params).filter(([name]) => !later.includes(name)));
  // With all later parameters absent, the defaults are filled in and the result equals a newly
  // created effect.
  expect(validateLayerEffects([{ ...effect, params }], 1)).toEqual([effect]);
  // A track alone counts as having a later parameter, even when no value is stored for it, so the
  // defaults no longer fill the gaps.
  const keyedOnes = { ...effect, params, tracks: { [later[0]]: [key] } };
  expect(() => validateLayerEffects([keyedOnes], 1)).toThrow('Неизвестный или пропущенный параметр эффекта.');
});

const withKeys = (...keys: unknown[]) => [{ ...blur, tracks: { radius: keys } }];
/**
 * Ids differ and the times `k / count` are distinct and below 1, so the keys break no rule but the
 * one on their number.
 */
const manyKeys = (count: number) => Array.from({ length: count }, (_, k) => ({ ...key, id: `k${k}`, time: k / count }));

// Thirteen nulls get the message about the count, which shows that the length is checked before
// the contents.
test.each<[string, unknown, string]>([
  ['no list', {}, 'На слое может быть не более 12 эффектов.'],
  ['13 effects', Array(13).fill(null), 'На слое может быть не более 12 эффектов.'],
  ['the same id twice', [blur, blur], 'Некорректные данные эффекта.'],
  ['a foreign field', [{ ...blur, script: '' }], 'Некорректные данные эффекта.'],
  ['an id with markup', [{ ...blur, id: '"><a' }], 'Некорректные данные эффекта.'],
  ['a type in capitals', [{ ...blur, type: 'Blur' }], 'Неизвестный эффект.'],
  ['a type in a list', [{ ...blur, type: ['blur'] }], 'Неизвестный эффект.'],
  ['a missing parameter', [{ ...blur, params: {} }], 'Неизвестный или пропущенный параметр эффекта.'],
  [
    'a foreign parameter',
    [{ ...tint, params: { ...tint.params, size: 1 } }],
    'Неизвестный или пропущенный параметр эффекта.',
  ],
  [
    'a value beyond its range',
    [{ ...blur, params: { radius: 65 } }],
    'Параметр эффекта выходит за допустимые пределы.',
  ],
  [
    'a short colour',
    [{ ...tint, params: { color: '#fff', amount: 1 } }],
    'Параметр эффекта выходит за допустимые пределы.',
  ],
  ['keys of a colour', [{ ...tint, tracks: { color: [key] } }], 'Некорректная дорожка эффекта.'],
  ['too many keys on one track', withKeys(...manyKeys(2001)), 'Некорректная дорожка эффекта.'],
  ['two keys at one time', withKeys(key, { ...key, id: 'c' }), 'Некорректный ключ эффекта.'],
  ['two keys with one id', withKeys(key, { ...key, time: 0 }), 'Некорректный ключ эффекта.'],
  ['a key after the end', withKeys({ ...key, time: 1.01 }), 'Некорректный ключ эффекта.'],
  ['an unknown easing', withKeys({ ...key, easing: 'bounce' }), 'Некорректный ключ эффекта.'],
  ['a curve of three numbers', withKeys({ ...key, bezier: [0, 0, 1] }), 'Некорректный ключ эффекта.'],
])('%s is refused', (_, effects, message) => expect(() => validateLayerEffects(effects, 1)).toThrow(message));

test('all effects of a layer together hold at most 20 000 keys', () => {
  const { params } = createEffect('channel-mixer');
  // Each track holds 2000 keys, the most that one may have. Ten such tracks make exactly 20 000
  // and would pass; the next one goes over.
  const tracks = Object.fromEntries(Object.keys(params).map((name) => [name, manyKeys(2000)]));
  const mixer = { ...createEffect('channel-mixer'), tracks };
  expect(() => validateLayerEffects([mixer], 1)).toThrow('Слишком много ключей эффектов.');
});
