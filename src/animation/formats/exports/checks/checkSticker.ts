import type { AnimationProject } from '#animation/document';
import { askStickerWorker } from '../../stickers/worker/askStickerWorker';
import type { CheckWork, FormatCheck } from './FormatCheck';
import { preparePaths } from './preparePaths';

export async function checkSticker(project: AnimationProject, work: CheckWork): Promise<FormatCheck> {
  const prepared = await preparePaths(project, work);
  const title = 'Проверка для Telegram';
  const report = await askStickerWorker('estimate', project, { prepared }, work.signal);
  const { errors, warnings, checkedFrames, byteSize } = report;
  if (errors.length) return { canExport: false, title, errors, warnings };
  const facts = [
    { text: '512 × 512 · 60 FPS · ≤ 3 сек' },
    { text: 'Проверено кадров: {count}', values: { count: checkedFrames } },
    { text: 'Размер: {size} / 64 КБ', values: { size: (byteSize / 1024).toFixed(1) } },
  ];
  return { canExport: true, title, facts, warnings, prepared };
}
