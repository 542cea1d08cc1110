import type { AnimationProject } from '#animation/document';
import { failureMessage } from '#platform';
import { needsVectorExportPaths } from '../../paths/vectorExportTargets';
import { type ExportFormat, exportFormats } from '../exportFormats';
import type { CheckWork, FormatCheck } from './FormatCheck';

/** Looks whether the project can be saved in the format, and at what people should know before. */
export async function checkFormat(
  project: AnimationProject,
  format: ExportFormat,
  work: CheckWork,
): Promise<FormatCheck> {
  try {
    return (await exportFormats[format].check?.(project, work)) ?? { canExport: true };
  } catch (failure) {
    return { canExport: false, errors: [failureMessage(failure)] };
  }
}

/** What is said meanwhile, given the share of the outlines that is done. */
export function checkingText(project: AnimationProject, format: ExportFormat, progress: number): string {
  if (!exportFormats[format].isVector) return 'Проверяем кодировщик на этом устройстве…';
  return progress < 1 && needsVectorExportPaths(project) ? 'Подготавливаем векторные контуры…' : 'Проверяем анимацию…';
}
