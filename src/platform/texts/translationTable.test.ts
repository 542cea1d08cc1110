/*
 * Loads texts through loaders that the test settles by hand or lets fail, and checks what the
 * shown language and `translate` make of it. The rooms added here stay in the table's module for
 * the next test.
 */
import { expect, test, vi } from 'vitest';
import { getPreferences, initPreferences, updatePreferences } from '../preferences/preferencesStore';
import { translate } from './translate';
import { addTexts, withTexts } from './translationTable';

test('another language shows when all its texts are there, those of a room that came meanwhile too', async () => {
  let arrive = (_: { default: Record<string, string> }) => {};
  addTexts({ ru: {}, en: () => new Promise((resolve) => (arrive = resolve)), uk: {} });
  updatePreferences({ language: 'en' });
  // `withTexts` completes only the shown language, still `ru`, so it doesn't wait for the pending
  // `en`.
  await withTexts(
    Promise.resolve().then(() => addTexts({ ru: {}, en: async () => ({ default: { Дом: 'House' } }), uk: {} })),
  );
  expect([getPreferences().language, translate('Дом')]).toEqual(['ru', 'Дом']);

  // `loadTexts` searches the rooms again after each round, so the second room's `en` loads before
  // the switch.
  arrive({ default: { Кот: 'Cat' } });
  await vi.waitFor(() => expect(getPreferences().language).toBe('en'));
  expect([translate('Кот'), translate('Дом')]).toEqual(['Cat', 'House']);
});

test('the studio starts without texts that can’t be loaded', async () => {
  const warn = vi.spyOn(console, 'warn').mockReturnValue();
  const lost = () => Promise.reject(new Error('The network failed.'));
  // Whichever language is shown fails, and `completeTexts` turns that into one warning.
  addTexts({ ru: lost, en: lost, uk: lost });
  await initPreferences();
  expect(warn).toHaveBeenCalledOnce();
});
