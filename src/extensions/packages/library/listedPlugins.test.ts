/*
 * Checks the search over built-in plugins in English, and that the tab for imported ones leaves
 * them out.
 */
import { afterAll, expect, test } from 'vitest';
import { updatePreferences } from '#platform';
import { listedPlugins } from './listedPlugins';

// The language is a shared preference, so it is set back after the tests.
afterAll(() => updatePreferences({ language: 'ru' }));

test('plugins are found by what their cards say, in the language in which they say it', () => {
  // With nothing imported, only built-in plugins can be found.
  const library = { imported: [], installed: [], saved: [] };
  updatePreferences({ language: 'en' });
  const found = (query: string) => listedPlugins(library, 'templates', query).map(({ name }) => name);
  expect(['KEYS ', 'in a circle', 'frestovane', 'nothing'].map(found)).toEqual([
    ['Stagger Keys'],
    ['Radial Tools'],
    ['Radial Tools', 'Stagger Keys'],
    [],
  ]);
  expect(listedPlugins(library, 'yours', '')).toEqual([]);
});
