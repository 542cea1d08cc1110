import { documentTexts } from './areas/document';
import { looksTexts } from './areas/looks';
import { shellTexts } from './areas/shell';
import type { AreaTexts, TranslationEntry } from './TranslationEntry';

/** Every interface text that the studio knows by now, by its source text. */
export const translationTable = new Map<string, TranslationEntry>();

/** Adds an area's texts. A room that is loaded later brings its own. */
export function addTexts(area: AreaTexts): void {
  for (const [source, row] of Object.entries(area))
    translationTable.set(source, Array.isArray(row) ? { ru: source, en: row[0], uk: row[1] } : row);
}

for (const area of [shellTexts, documentTexts, looksTexts]) addTexts(area);
