import { type AnimationProject, isShownBackground } from '#animation/document';
import { vectorExportNotes } from '../../lottie/vectorExportNotes';
import type { CheckWork, FormatCheck } from './FormatCheck';
import { preparePaths } from './preparePaths';

export async function checkLottie(project: AnimationProject, work: CheckWork): Promise<FormatCheck> {
  const prepared = await preparePaths(project, work);
  const errors = vectorExportNotes(project, { prepared });
  if (errors.length) return { canExport: false, title: 'Эффекты в этом формате', errors };
  return { canExport: true, prepared, warnings: isShownBackground(project.background) ? [withoutGround] : [] };
}

const withoutGround = 'Фон холста не входит в Lottie. Если фон нужен, добавьте прямоугольник.';
