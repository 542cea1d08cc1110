import { connectionTexts } from './areas/connection';
import { documentTexts } from './areas/document';
import { localProjectTexts } from './areas/localProjects';
import { looksTexts } from './areas/looks';
import { pageTexts } from './areas/pages';
import { paletteTexts } from './areas/palette';
import { projectFaultTexts } from './areas/projectFaults';
import { propertyTexts } from './areas/properties';
import { shellTexts } from './areas/shell';
import { studioTexts } from './areas/studio';
import type { AreaTexts, TranslationEntry } from './TranslationEntry';

/** Every interface text that the studio knows by now, by its source text. */
export const translationTable = new Map<string, TranslationEntry>();

/** Adds an area's texts. A room that is loaded later brings its own. */
export function addTexts(area: AreaTexts): void {
  for (const [source, row] of Object.entries(area))
    translationTable.set(source, Array.isArray(row) ? { ru: source, en: row[0], uk: row[1] } : row);
}

for (const area of [
  shellTexts,
  connectionTexts,
  documentTexts,
  localProjectTexts,
  looksTexts,
  pageTexts,
  paletteTexts,
  projectFaultTexts,
  propertyTexts,
  studioTexts,
])
  addTexts(area);
