/*
 * Checks that changed preferences reach both the getter and the attributes of the root element.
 */
import { afterEach, expect, test } from 'vitest';
import { applyPreferences, getPreferences, updatePreferences } from './preferencesStore';

// The store outlives each test; storage is cleared last, because the update writes to it.
afterEach(() => {
  updatePreferences({ language: 'ru', theme: 'system' });
  localStorage.clear();
});

test('the document shows the chosen theme and language', () => {
  updatePreferences({ theme: 'midnight', language: 'uk' });
  applyPreferences();
  const { lang, dataset } = document.documentElement;
  expect({ lang, ...dataset }).toMatchObject({ lang: 'uk', theme: 'midnight', colorScheme: 'dark', accent: 'blue' });
  expect(getPreferences().theme).toBe('midnight');
});
