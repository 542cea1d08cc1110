import type { AnimationProject } from '#animation/document';
import { failureMessage } from '#app';
import type { PreparedVectorPaths } from '../lottie/PreparedVectorPaths';
import { vectorExportNotes } from '../lottie/vectorExportNotes';
import { prepareVectorExportPaths } from '../paths/prepareVectorExportPaths';
import { needsVectorExportPaths } from '../paths/vectorExportTargets';
import { askStickerWorker } from '../stickers/worker/askStickerWorker';
import { hasNativeMp4 } from '../video/exportNativeMp4';
import type { ExportFormat } from './exportFormats';
import type { FormatCheck } from './FormatCheck';
import { probeExportSupport } from './probeExportSupport';

type Check = (project: AnimationProject, signal: AbortSignal) => FormatCheck | Promise<FormatCheck>;

/** Looks whether the project can be saved in the format, and at what people should know before. */
export async function checkFormat(
  project: AnimationProject,
  format: ExportFormat,
  signal: AbortSignal,
): Promise<FormatCheck> {
  try {
    return await checks[format](project, signal);
  } catch (failure) {
    return { canExport: false, errors: [failureMessage(failure)] };
  }
}

/** What is said meanwhile. */
export function checkingText(project: AnimationProject, format: ExportFormat): string {
  if (format !== 'tgs' && format !== 'lottie') return 'Проверяем кодировщик на этом устройстве…';
  return needsVectorExportPaths(project) ? 'Подготавливаем векторные контуры…' : 'Проверяем анимацию…';
}

const checks: Record<ExportFormat, Check> = {
  async tgs(project, signal) {
    const prepared = await preparedPaths(project, signal);
    const title = 'Проверка для Telegram';
    const report = await askStickerWorker('estimate', project, { prepared }, signal);
    const { errors, warnings, checkedFrames, byteSize } = report;
    if (errors.length) return { canExport: false, title, errors, warnings };
    const facts = [
      { text: '512 × 512 · 60 FPS · ≤ 3 сек' },
      { text: 'Проверено кадров: {count}', values: { count: checkedFrames } },
      { text: 'Размер: {size} / 64 КБ', values: { size: (byteSize / 1024).toFixed(1) } },
    ];
    return { canExport: true, title, facts, warnings, prepared };
  },
  async lottie(project, signal) {
    const prepared = await preparedPaths(project, signal);
    const errors = vectorExportNotes(project, { prepared });
    if (errors.length) return { canExport: false, title: 'Эффекты в этом формате', errors };
    return { canExport: true, prepared };
  },
  mp4: (project) => (hasNativeMp4() ? nativeMp4 : probeEncoder(project, 'mp4')),
  webm: (project) => probeEncoder(project, 'webm'),
  gif: (project) => probeEncoder(project, 'gif'),
  svg: () => ({ canExport: true }),
  png: () => ({ canExport: true }),
  project: () => ({ canExport: true }),
};

const nativeMp4: FormatCheck = {
  canExport: true,
  facts: [{ text: 'MP4 имеет непрозрачный фон. Кодирование выполняется на устройстве.' }],
};

async function preparedPaths(project: AnimationProject, signal: AbortSignal): Promise<PreparedVectorPaths> {
  return needsVectorExportPaths(project) ? prepareVectorExportPaths(project, { signal }) : new Map();
}

async function probeEncoder(project: AnimationProject, format: 'gif' | 'mp4' | 'webm'): Promise<FormatCheck> {
  const { supported, message } = await probeExportSupport(project, format).catch(() => ({
    supported: false,
    message: 'Не удалось проверить локальный кодировщик. Выберите другой формат.',
  }));
  return supported ? { canExport: true, facts: [{ text: message }] } : { canExport: false, errors: [message] };
}
