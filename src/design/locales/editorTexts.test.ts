/*
 * Checks which language the canvas picks, and how its English texts give way to loaded ones or
 * stay.
 */
import { expect, test, vi } from 'vitest';
import { createEditorTexts } from './editorTexts';
import { loadEditorTexts } from './loadEditorTexts';
import { pickDesignEditorLocale } from './pickDesignEditorLocale';

// A language without a match is passed over: pt-BR gives nothing, so de-AT decides. zh-TW doesn’t
// settle for zh-CN.
test.each([
  [['pt-BR', 'de-AT'], 'de'],
  [['zh-TW'], 'en'],
  [['ZH-cn'], 'zh-CN'],
  [['ru-RU'], 'ru'],
  [[], 'en'],
] as const)('of the languages %j the canvas speaks %s', (languages, locale) =>
  expect(pickDesignEditorLocale(languages)).toBe(locale),
);

test('texts are English until their language has come, and take values as they are', async () => {
  const text = createEditorTexts(() => 'de');
  // This first read starts the load and returns before it ends, hence English.
  expect(text('starRatio')).toBe('Ratio');
  await vi.waitFor(() => expect(text('starRatio')).toBe('Verhältnis'));
  // Holes are filled in one pass, so the {shortcut} that came in as a value doesn’t turn into P.
  expect(text('toolOptions', { tool: '{shortcut}', shortcut: 'P' })).toBe('Optionen für {shortcut}');
  expect(text('showUI')).toBe('UI anzeigen ({shortcut})');
});

test('a language that can’t come is asked for once', async () => {
  const warn = vi.spyOn(console, 'warn').mockImplementation(() => {});
  const load = vi.fn(async () => loadEditorTexts('en')).mockRejectedValue(new Error('offline'));
  const text = createEditorTexts(() => 'fr', load);
  text('pointCount');
  await vi.waitFor(() => expect(warn).toHaveBeenCalledOnce());
  // The second read doesn’t load again, even after a failure.
  expect([text('pointCount'), load.mock.calls.length]).toEqual(['Count', 1]);
});
