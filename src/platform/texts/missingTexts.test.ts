import { readFileSync } from 'node:fs';
import { relative } from 'node:path';
import { expect, test } from 'vitest';
import { uiLanguages } from '../preferences/Preferences';
import type { AreaTexts } from './TranslationEntry';
import { shownTexts } from './testing/shownTexts';
import { sourceFolder, studioFiles } from './testing/studioFiles';
import { translationTable } from './translationTable';

/** Where rows stand: in a folder `texts/`, or in a room's own `texts.ts`. */
const isTable = /\/texts(\/|\.ts$)/;

const files = studioFiles();
const tables: Record<string, unknown>[] = [];
for (const path of files) if (isTable.test(path)) tables.push(await import(path));

test('every text that users read has its row in three languages', () => {
  const known = new Set([...translationTable.keys(), ...uiLanguages.map(({ name }) => name)].map(withoutNames));
  const missing = files
    .filter((path) => !isTable.test(path))
    .flatMap((path) =>
      shownTexts(readFileSync(path, 'utf8'), path.endsWith('x') ? 'tsx' : 'ts')
        .filter(({ text }) => !known.has(withoutNames(text)))
        .map(({ text, line }) => `src/${relative(sourceFolder, path)}:${line} ${text}`),
    );
  expect(missing, 'Add a row for each of these texts, as ARCHITECTURE.md tells').toEqual([]);
});

test('no text is translated in two ways', () => {
  const areas = tables.flatMap((exported) => Object.values(exported)).filter(isAreaTexts);
  const rows = areas.flatMap((area) => Object.entries(area));
  expect(rows.length).toBeGreaterThan(400);
  const lost = rows.filter(([source, row]) => {
    const { en, uk } = translationTable.get(source) ?? {};
    return Array.isArray(row) ? en !== row[0] || uk !== row[1] : en !== row.en || uk !== row.uk;
  });
  expect(lost).toEqual([]);
});

function isAreaTexts(exported: unknown): exported is AreaTexts {
  return typeof exported === 'object' && !(exported instanceof Map);
}

function withoutNames(text: string): string {
  return text.replace(/\{\w+\}/g, '{}').replace(/\s+/g, ' ');
}
