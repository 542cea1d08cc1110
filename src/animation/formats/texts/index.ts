import { addTexts } from '#app';
import { exportTexts } from './exports';
import { stickerTexts } from './stickers';
import { vectorExportTexts } from './vectorExport';

for (const area of [exportTexts, stickerTexts, vectorExportTexts]) addTexts(area);
