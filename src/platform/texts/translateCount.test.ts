/*
 * Checks the count and noun that `translateCount` gives in each language, with the language set in
 * the preferences store before each call.
 */
import { afterAll, expect, test } from 'vitest';
import type { Language } from '../preferences/Preferences';
import { updatePreferences } from '../preferences/preferencesStore';
import { translateCount } from './translateCount';

afterAll(() => updatePreferences({ language: 'ru' }));

// Russian goes by the last digits: 21 takes the singular, 11 does not, and 1234 takes the form for
// few.
test.each<[Language, number, string]>([
  ['ru', 0, '0 сохранений'],
  ['ru', 11, '11 сохранений'],
  ['ru', 21, '21 сохранение'],
  ['ru', 1234, '1234 сохранения'],
  ['en', 1, '1 save'],
  ['en', 2, '2 saves'],
  ['uk', 5, '5 збережень'],
])('in %s, %i is told as "%s"', (language, count, text) => {
  updatePreferences({ language });
  expect(translateCount(count, 'saves')).toBe(text);
});
