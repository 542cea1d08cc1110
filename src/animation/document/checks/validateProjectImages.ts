import type { AnimationProject } from '../project/AnimationProject';
import { listAllLayers } from '../project/projectLayers';
import { projectLimits } from './projectLimits';
import { beyondFile, projectSize } from './projectSize';
import { validateProjectMedia } from './validateProjectMedia';

/** Checks a project's pictures and, when it has any, that its whole text still fits into a project file. */
export function validateProjectImages(project: AnimationProject): void {
  validateProjectMedia(project);
  if (listAllLayers(project).some((layer) => layer.image)) validateProjectSize(project);
}

/** Refuses a project whose text is too long for a project file: nobody could open that again, nor would a server take it. */
export function validateProjectSize(project: AnimationProject): void {
  const size = projectSize(project);
  if (size <= projectLimits.bytes) return;
  const hasPictures = listAllLayers(project).some((layer) => layer.image);
  throw new Error(
    hasPictures
      ? 'Проект с изображениями превышает 8 МБ. Уменьшите размер или количество изображений.'
      : 'Проект превышает 8 МБ. Удалите лишние слои или упростите рисунки.',
    { cause: beyondFile(size) },
  );
}
