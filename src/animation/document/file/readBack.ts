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
    const fault = schemaFault(project);
    // A fault without a place is one of the whole project, and the message says that already.
    const place = fault && /^[\w.]+: /.test(fault) ? fault : undefined;
    throw new Error(message, { cause: place ?? cause });
  }
}
