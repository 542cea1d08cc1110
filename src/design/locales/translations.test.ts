/*
 * Holds each translated table against the English one. Both are flattened to maps from paths such
 * as `editor.showUI` to lists of forms, and every translated form is then compared with the
 * English text of the same path.
 */
import { expect, test } from 'vitest';
import de from './tables/de';
import englishTexts from './tables/en';
import es from './tables/es';
import fr from './tables/fr';
import it from './tables/it';
import ja from './tables/ja';
import pl from './tables/pl';
import ru from './tables/ru';
import zh from './tables/zh-CN';

test.each(Object.entries({ de, es, fr, it, ja, pl, ru, zh }))(
  'the %s texts take the values of the English ones, and end like them',
  (_language, table) => {
    const expected = readTexts(englishTexts);
    const faults = [...readTexts(table)].filter(([key, forms]) => {
      // The first English form is the measure for all translated ones, since languages may differ
      // in how many forms they have.
      const [english = ''] = expected.get(key) ?? [];
      return forms.some((text) => !fits(text, english));
    });
    // Comparing with an empty list makes a failure print the paths and texts at fault.
    expect(faults).toEqual([]);
  },
);

/** Each text's forms under the path of its key. */
function readTexts(table: object): Map<string, string[]> {
  return new Map(
    Object.entries(table).flatMap(([namespace, texts]: [string, object]) =>
      Object.entries(texts).map(([key, text]: [string, string | object]) => [
        `${namespace}.${key}`,
        typeof text === 'string' ? [text] : Object.values(text),
      ]),
    ),
  );
}

function fits(text: string, english: string): boolean {
  // `…` and three dots count as the same ending.
  return (
    text !== '' &&
    text === text.trim() &&
    findValues(text).join() === findValues(english).join() &&
    /(…|\.\.\.)$/.test(text) === /(…|\.\.\.)$/.test(english)
  );
}

/** The names in braces, and any brace that holds none. */
function findValues(text: string): string[] {
  // Sorting lets a translation reorder its values. A broken `{shortcut` yields only `{`, which
  // doesn't match `{shortcut}`.
  return (text.match(/\{\w+\}|[{}]/g) ?? []).sort();
}
