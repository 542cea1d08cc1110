/*
 * Checks createStoredSettings against localStorage, with the normaliser of the preferences: what
 * reading puts right, and how changes from here and from another window arrive.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { normalizePreferences } from '../preferences/Preferences';
import { createStoredSettings } from './createStoredSettings';

const key = 'test.settings';
afterEach(() => localStorage.clear());

// Even another order of fields is rewritten, since the texts are compared. What JSON can't parse
// stays.
test.each([
  ['{"theme":"dark","language":"en"}', '{"language":"en","theme":"dark","accent":"blue"}'],
  ['{"theme":"sepia"}', '{"language":"ru","theme":"system","accent":"blue"}'],
  ['{"theme"', '{"theme"'],
])('stored as %s, settings are kept as %s', (stored, kept) => {
  localStorage.setItem(key, stored);
  const settings = createStoredSettings(key, normalizePreferences).get();
  expect(localStorage.getItem(key)).toBe(kept);
  if (kept !== stored) expect(settings).toEqual(JSON.parse(kept));
});

test('a change is stored and told, and one of another window is taken over', () => {
  const settings = createStoredSettings(key, normalizePreferences);
  const told = vi.fn();
  settings.subscribe(told);
  settings.update({ theme: 'dark' });
  expect(JSON.parse(localStorage.getItem(key) ?? '')).toMatchObject({ theme: 'dark' });
  localStorage.setItem(key, '{"theme":"light"}');
  // Browsers send this event to other windows but not to the one that wrote, so it is dispatched
  // by hand.
  dispatchEvent(new StorageEvent('storage', { key }));
  expect(settings.get().theme).toBe('light');
  expect(told).toHaveBeenCalledTimes(2);
});
