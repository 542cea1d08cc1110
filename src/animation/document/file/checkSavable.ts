import { projectLimits } from '../checks/projectLimits';
import type { AnimationProject } from '../project/AnimationProject';
import { listAllLayers } from '../project/projectLayers';
import { parseProjectFile } from './parseProjectFile';

/** Refuses a project that couldn't be opened again once it was saved. */
export function checkSavable(project: AnimationProject): void {
  // A file with so many would be taken for another kind of file.
  if (listAllLayers(project).length > projectLimits.layers)
    throw new Error('Во всём проекте может быть до 200 слоёв, включая композиции.');
  parseProjectFile(JSON.stringify(project));
}
