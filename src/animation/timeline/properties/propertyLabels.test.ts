/*
 * Checks the translated property names, and that the groups of the select match the known ranges.
 */
import { afterAll, expect, test } from 'vitest';
import { updatePreferences } from '#platform';
import { propertyLabel } from './propertyLabels';
import { propertyRanges } from './propertyRanges';
import { timelinePropertyGroups } from './timelinePropertyGroups';

// The language is a shared preference, so it is set back when the tests are over.
afterAll(() => updatePreferences({ language: 'ru' }));

test('properties are named in the current language, other names stay as they are', () => {
  updatePreferences({ language: 'en' });
  // Plain objects inherit `constructor`, so this fails if the lookup accepts more than own keys.
  expect(['opacity', 'Glow', 'constructor'].map(propertyLabel)).toEqual(['Opacity', 'Glow', 'constructor']);
});

test('the groups hold every property once', () => {
  const grouped = timelinePropertyGroups.flatMap(({ properties }) => properties);
  // Sorting ignores the order, but a missing or repeated property still fails.
  expect(grouped.toSorted()).toEqual(Object.keys(propertyRanges).toSorted());
});
