/*
 * Importing this module registers eight areas of translated texts with the platform, through one
 * addTexts call per area in the order listed; it exports nothing, so it is imported for that
 * effect.
 */
import { addTexts } from '#platform';
import { afterEffectsTexts } from './afterEffects';
import { afterEffectsIssueTexts } from './afterEffectsIssues';
import { clipTexts } from './clips';
import { exportTexts } from './exports';
import { lottieImportTexts } from './lottieImport';
import { stickerTexts } from './stickers';
import { svgImportTexts } from './svgImport';
import { vectorExportTexts } from './vectorExport';

for (const area of [
  afterEffectsTexts,
  afterEffectsIssueTexts,
  clipTexts,
  exportTexts,
  lottieImportTexts,
  stickerTexts,
  svgImportTexts,
  vectorExportTexts,
])
  addTexts(area);
