import { communityTexts } from './areas/community';
import { connectionTexts } from './areas/connection';
import { drawingFaultTexts } from './areas/drawingFaults';
import { givenNameTexts } from './areas/givenNames';
import { localProjectTexts } from './areas/localProjects';
import { pageTexts } from './areas/pages';
import { paletteTexts } from './areas/palette';
import { projectFaultTexts } from './areas/projectFaults';
import { propertyTexts } from './areas/properties';
import { serverAnswerTexts } from './areas/serverAnswers';
import { settingsTexts } from './areas/settings';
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
  communityTexts,
  connectionTexts,
  drawingFaultTexts,
  givenNameTexts,
  localProjectTexts,
  pageTexts,
  paletteTexts,
  projectFaultTexts,
  propertyTexts,
  serverAnswerTexts,
  settingsTexts,
  studioTexts,
])
  addTexts(area);
