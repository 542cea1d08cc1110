/*
 * Holds the effect catalogue against the code that depends on it: filters, validation, and lookup
 * by type or After Effects name. An entry added to the catalogue is covered by the first test
 * without a change here.
 */
import { expect, test } from 'vitest';
import { effectFilters } from '../filters/effectFilters';
import { afterEffectsEffectName } from './afterEffectsEffectName';
import { createEffect } from './createEffect';
import { EffectCatalog } from './EffectCatalog';
import { getEffectDefinition } from './getEffectDefinition';
import { validateLayerEffects } from './validateLayerEffects';

test('every effect has a type of its own and a filter, and passes the check as it is made', () => {
  const types = new Set(EffectCatalog.map(({ type }) => type));
  // A set drops duplicates, so a type used twice makes it smaller than the catalogue.
  expect(types.size).toBe(EffectCatalog.length);
  expect([...types].filter((type) => !effectFilters[type])).toEqual([]);
  for (const type of types) expect(validateLayerEffects([createEffect(type)], 1)).toHaveLength(1);
});

test.each([
  ['mosaic', 'size', 1, 64],
  ['cartoon', 'levels', 2, 12],
  ['alpha-threshold', 'sharpness', 1, 20],
  ['shift-channels', 'alpha', 1, 4],
  ['four-color-gradient', 'x1', -150, 250],
  ['black-and-white', 'reds', -200, 300],
  ['offset', 'x', -1920, 3840],
  ['venetian-blinds', 'width', 2, 400],
])('%s takes a %s from %d to %d, as imports bring it', (type, key, ...values) => {
  const effect = createEffect(type);
  // Both ends of the range are tried, one at a time, with the other parameters at their defaults.
  for (const value of values)
    expect(() => validateLayerEffects([{ ...effect, params: { ...effect.params, [key]: value } }], 1)).not.toThrow();
});

// `neon-edge` falls back to its label, having no `aeName`. `constructor` must give an empty
// string, which a lookup in a plain object would not, as it inherits that key.
test.each([
  ['tint', 'Fill'],
  ['duotone', 'Tint'],
  ['echo-trail', 'Echo'],
  ['neon-edge', 'Неоновый контур'],
  ['constructor', ''],
])('%s is found by its After Effects name "%s"', (type, name) => expect(afterEffectsEffectName(type)).toBe(name));

test('types are matched to the letter', () => {
  expect(() => getEffectDefinition('Blur ')).toThrow('Неизвестный эффект.');
});
