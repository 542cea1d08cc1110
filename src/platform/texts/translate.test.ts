/*
 * Checks `translate` against the real `translationTable`, from plain look-ups to texts that arrive
 * already filled with values. Each test sets the language in the preferences store before it asks
 * for a text, since `translate` takes no language of its own. The last test walks the whole table,
 * so a new row is covered without a case of its own.
 */
import { afterEach, expect, test } from 'vitest';
import '#animation/timeline/texts';
import type { Language } from '../preferences/Preferences';
import { updatePreferences } from '../preferences/preferencesStore';
import '../index';
import { fillPlaceholders, translate } from './translate';
import { placeholder } from './translationPatterns';
import { translationTable } from './translationTable';

// The store is shared by the tests in this file, so a language left over would leak into the next
// one.
afterEach(() => updatePreferences({ language: 'ru' }));

test.each<[Language, string | undefined, string]>([
  ['en', 'Сервер недоступен', 'The server is unavailable'],
  ['uk', 'Transform', 'Трансформація'],
  ['en', 'Сервер недоступен ', 'The server is unavailable '],
  ['en', ' · скрыт', ' · hidden'],
  ['en', 'Мой проект', 'Мой проект'],
  ['en', 'constructor', 'constructor'],
  ['en', undefined, ''],
  [
    'en',
    'Failed to fetch dynamically imported module: https://studio.test/assets/formats.js',
    'Can’t reach the server. Check your connection and try again.',
  ],
])('in %s the text %j is %j', (language, source, expected) => {
  updatePreferences({ language });
  expect(translate(source)).toBe(expected);
});

test('a text made with values follows a change of language', () => {
  updatePreferences({ language: 'en' });
  const shown = translate('Применить стиль «{name}»', { name: 'Neon' });
  expect(shown).toBe('Apply look “Neon”');
  updatePreferences({ language: 'uk' });
  // Only the finished English text is passed here; its source and values come from what the first
  // call remembered.
  expect(translate(shown)).toBe('Застосувати стиль «Neon»');
  // Without a row, the source text itself serves as the template and still gets its value.
  expect(translate('Слой {name}', { name: 'Neon' })).toBe('Слой Neon');
});

test('a warning put together elsewhere is translated whole, effect by effect', () => {
  updatePreferences({ language: 'en' });
  const warning =
    '«Кот / Хвост»: Свечение, Падающая тень — эти эффекты поддерживаются в MP4, PNG и SVG. Для Lottie/TGS отключите их.';
  expect(translate(warning)).toBe(
    '“Кот / Хвост”: Glow, Drop shadow — MP4, PNG and SVG keep these effects. Turn them off for Lottie and TGS.',
  );
});

test('every text with placeholders is recognised when it arrives filled, and taken for no other', () => {
  updatePreferences({ language: 'en' });
  for (const [source, en] of translationTable) {
    const names = Array.from(source.matchAll(placeholder), ([, name]) => name);
    // Numbered values differ within a row, so a translation that swaps two placeholders fails: the
    // first becomes "Neon 0", the second "Neon 1".
    const values = Object.fromEntries(names.map((name, k) => [name, `Neon ${k}`]));
    // The source is filled directly, not through `translate`, so nothing is remembered about it
    // and only the patterns can recognise it.
    if (names.length) expect(translate(fillPlaceholders(source, values))).toBe(fillPlaceholders(en, values));
  }
});
