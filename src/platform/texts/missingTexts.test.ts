/*
 * Checks the translation tables against the texts found in the studio's sources. Tables and
 * sources are read once, while the module loads, and the tests share the results. Two tests look
 * for texts without a row, one for unfinished texts, and the last two compare the rows with each
 * other and search their wording.
 */
import { readFileSync } from 'node:fs';
import { relative } from 'node:path/posix';
import { expect, test } from 'vitest';
import { uiLanguages } from '../preferences/Preferences';
import type { AreaTexts } from './AreaTexts';
import { shownTexts } from './testing/shownTexts';
import { sourceFolder, studioFiles, textFiles } from './testing/studioFiles';

/** The After Effects report has its own words for people, by the kind of issue; and folders of texts hold the rows, or only look them up. */
const isUnread = /afterEffectsReport|\/texts\//;

const tables = new Map<string, AreaTexts>();
// Keys are paths relative to the source folder, so they carry no `src/` prefix, unlike `place`
// below.
for (const path of textFiles()) tables.set(relative(sourceFolder, path), (await import(path)).default);
const rows = [...tables.values()].flatMap((table) => Object.entries(table));

const textsIn = (path: string) =>
  shownTexts(readFileSync(path, 'utf8'), path.endsWith('x') ? 'tsx' : 'ts').map((text) => ({
    ...text,
    place: `src/${relative(sourceFolder, path)}:${text.line} ${text.text}`,
  }));
const shown = studioFiles()
  .filter((path) => !isUnread.test(path))
  .flatMap(textsIn);

test('every text that users read has its row', () => {
  expect(rows.length).toBeGreaterThan(400);
  // Language names count as known without a row.
  const known = new Set([...rows.map(([source]) => source), ...uiLanguages.map(({ name }) => name)].map(withoutNames));
  const missing = shown.filter(({ text }) => !known.has(withoutNames(text))).map(({ place }) => place);
  expect(missing, 'Add a row for each of these texts, as ARCHITECTURE.md tells').toEqual([]);
});

test('pages and designs have their rows also before an animation brings its own', () => {
  // The prefix is optional because this pattern tests both table keys and places, and only places
  // start with `src/`.
  const opensFirst = /^(src\/)?(app|basics|cloud|design|platform|svg)\//;
  const own = [...tables].flatMap(([path, table]) => (opensFirst.test(path) ? Object.keys(table) : []));
  const known = new Set([...own, ...uiLanguages.map(({ name }) => name)].map(withoutNames));
  const missing = shown.filter(({ text, place }) => opensFirst.test(place) && !known.has(withoutNames(text)));
  expect(missing.map(({ place }) => place)).toEqual([]);
});

test('elements and shared pieces get finished texts', () => {
  const unfinished = shown.filter(({ isUnfinished }) => isUnfinished).map(({ place }) => place);
  expect(unfinished, 'Hand these texts to `translate` first').toEqual([]);
});

test('no text is translated in two ways', () => {
  const first = new Map<string, unknown>();
  for (const [source, row] of rows) if (!first.has(source)) first.set(source, row);
  // A source may repeat across tables if its rows are equal in form too: a pair and an object with
  // the same words differ.
  for (const [source, row] of rows) expect(row, source).toEqual(first.get(source));
});

test('people read one name of the studio', () => {
  const shortName = /\bVux\b/;
  // A pair keeps its source as the Russian text; an object's own `ru` replaces it, so an English
  // key goes unchecked.
  const translated = rows.flatMap(([source, row]) => Object.values({ ru: source, ...row }));
  // The After Effects report is saved as it stands in the code.
  const saved = studioFiles()
    .filter((path) => path.endsWith('afterEffectsReport.ts'))
    .flatMap(textsIn)
    .map(({ text }) => text);
  // Without this floor, an empty list would pass the next check.
  expect(saved.length).toBeGreaterThan(40);
  expect([...translated, ...saved].filter((text) => shortName.test(text))).toEqual([]);
});

function withoutNames(text: string): string {
  // Placeholder names don't matter in matching: `{v0} КБ. {v1}` becomes `{} КБ. {}`.
  return text.replace(/\{\w+\}/g, '{}').replace(/\s+/g, ' ');
}
