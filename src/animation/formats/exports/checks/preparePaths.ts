/*
 * Prepares a project's paths for vector export, or gives an empty map at once, without reporting
 * progress, when none are needed.
 */
import type { AnimationProject } from '#animation/document';
import type { PreparedVectorPaths } from '../../lottie/PreparedVectorPaths';
import { prepareVectorExportPaths } from '../../paths/prepareVectorExportPaths';
import { needsVectorExportPaths } from '../../paths/vectorExportTargets';
import type { CheckWork } from './FormatCheck';

/** The outlines that a vector format needs, if any. */
export async function preparePaths(
  project: AnimationProject,
  { signal, onProgress }: CheckWork,
): Promise<PreparedVectorPaths> {
  if (!needsVectorExportPaths(project)) return new Map();
  return prepareVectorExportPaths(project, {
    signal,
    // Turns the two counts into one share: 3 completed of 12 is 0.25.
    onProgress: ({ completed, total }) => onProgress(completed / total),
  });
}
