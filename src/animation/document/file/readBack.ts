import { projectLimits } from '../checks/projectLimits';
import type { AnimationProject } from '../project/AnimationProject';
import { listAllLayers } from '../project/projectLayers';
import { parseProjectFile } from './parseProjectFile';
import { schemaFault } from './schemaFault';

/** The project as it comes back from its file. Refuses one that wouldn't; the error's cause names the place, where that is known. */
export function readBack(project: AnimationProject): AnimationProject {
  // A file with so many would be taken for another kind of file.
  if (listAllLayers(project).length > projectLimits.layers)
    throw new Error('Во всём проекте может быть до 200 слоёв, включая композиции.');
  try {
    return parseProjectFile(JSON.stringify(project));
  } catch (failure) {
    const { message, cause } = failure as Error;
    throw new Error(message, { cause: schemaFault(project) ?? cause });
  }
}
