import type { AnimationProject } from '#animation/document';
import { vectorExportNotes } from '../../lottie/vectorExportNotes';
import type { CheckWork, FormatCheck } from './FormatCheck';
import { preparePaths } from './preparePaths';

export async function checkLottie(project: AnimationProject, work: CheckWork): Promise<FormatCheck> {
  const prepared = await preparePaths(project, work);
  const errors = vectorExportNotes(project, { prepared });
  if (errors.length) return { canExport: false, title: 'Эффекты в этом формате', errors };
  return { canExport: true, prepared };
}
