import { afterEach, expect, test } from 'vitest';
import {
  applyPreferences,
  getPreferences,
  preferencesKey,
  readPreferences,
  updatePreferences,
} from './preferencesStore';

afterEach(() => {
  updatePreferences({ language: 'ru', theme: 'system' });
  localStorage.clear();
});

test.each([
  ['{"theme":"dark","language":"en"}', '{"language":"en","theme":"dark","accent":"blue"}'],
  ['{"theme":"sepia"}', '{"language":"ru","theme":"system","accent":"blue"}'],
  ['{"theme"', '{"theme"'],
])('stored as %s, the preferences are kept as %s', (stored, kept) => {
  localStorage.setItem(preferencesKey, stored);
  const preferences = readPreferences();
  expect(localStorage.getItem(preferencesKey)).toBe(kept);
  if (kept !== stored) expect(preferences).toEqual(JSON.parse(kept));
});

test('the document shows the chosen theme and language', () => {
  updatePreferences({ theme: 'midnight', language: 'uk' });
  applyPreferences();
  const { lang, dataset } = document.documentElement;
  expect({ lang, ...dataset }).toMatchObject({ lang: 'uk', theme: 'midnight', colorScheme: 'dark', accent: 'blue' });
  expect(getPreferences().theme).toBe('midnight');
});
