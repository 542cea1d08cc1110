import { addTexts } from '#app';
import { afterEffectsTexts } from './afterEffects';
import { afterEffectsIssueTexts } from './afterEffectsIssues';
import { clipTexts } from './clips';
import { exportTexts } from './exports';
import { stickerTexts } from './stickers';
import { vectorExportTexts } from './vectorExport';

for (const area of [afterEffectsTexts, afterEffectsIssueTexts, clipTexts, exportTexts, stickerTexts, vectorExportTexts])
  addTexts(area);
