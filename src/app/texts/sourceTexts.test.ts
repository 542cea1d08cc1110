import { readdirSync, readFileSync } from 'node:fs';
import { expect, test } from 'vitest';
import { translationTable } from './translationTable';

const app = new URL('../', import.meta.url);

/** Files whose texts no user reads, or that bring all three languages themselves. */
const otherFiles = /\.test\.|\/testing\/|\/texts\/|Preferences\.ts$|welcomeTexts/;

test('every text of the app has its row in three languages', () => {
  const files = readdirSync(app, { recursive: true, encoding: 'utf8' }).filter((path) => /\.tsx?$/.test(path));
  const missing = files
    .filter((path) => !otherFiles.test(`/${path}`))
    .flatMap((path) => sourceTexts(readFileSync(new URL(path, app), 'utf8')).map((text) => `${path}: ${text}`))
    .filter((line) => !translationTable.has(line.slice(line.indexOf(': ') + 2).trim()));
  expect(missing).toEqual([]);
});

/** What a file shows: its Russian texts, and those English ones that it has translated. Values stand as "{v0}", "{v1}" and so on. */
function sourceTexts(code: string): string[] {
  const quoted = /(['"`])((?:(?!\1)[^\n])*[а-яё](?:(?!\1)[^\n])*)\1/gi;
  const translated = /\btranslate\(\s*(['"])(.+?)\1/g;
  return [...code.matchAll(quoted), ...code.matchAll(translated)].map(([, , text]) => {
    let count = 0;
    return text.replace(/\$\{[^}]*\}/g, () => `{v${count++}}`);
  });
}
