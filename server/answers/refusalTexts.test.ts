/*
 * Collects the single-quoted Russian texts from the server's source and checks that they have an
 * English translation.
 */
import { readdirSync, readFileSync } from 'node:fs';
import { expect, test } from 'vitest';
import { translate, updatePreferences } from '#platform';
import '#extensions/community';

test('the studio can say in every language why the server refused something', () => {
  const files = readdirSync('server', { recursive: true, encoding: 'utf8' }).filter(
    (path) => path.endsWith('.ts') && !/^pages|\btesting\b|\.test\.ts$/.test(path),
  );
  const texts = files.flatMap(
    (path) => readFileSync(`server/${path}`, 'utf8').match(/(?<=')[^'\n]*[а-яё][^'\n]*/g) ?? [],
  );
  // Without this, a pattern that finds nothing would pass.
  expect(texts.length).toBeGreaterThan(20);
  updatePreferences({ language: 'en' });
  // A text that comes back unchanged counts as untranslated.
  expect(texts.filter((text) => translate(text) === text)).toEqual([]);
});
