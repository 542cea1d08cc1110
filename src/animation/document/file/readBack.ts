import { projectLimits } from '../checks/projectLimits';
import type { AnimationProject, Layer } from '../project/AnimationProject';
import { listAllLayers, withEachLayer } from '../project/projectLayers';
import { readJson, readStoredProject } from './parseProjectFile';
import { schemaFault } from './schemaFault';

/** The project as it comes back from its file. Refuses one that wouldn't; the error's cause names the place, where that is known. */
export function readBack(project: AnimationProject): AnimationProject {
  // A file with so many would be taken for another kind of file, or for a damaged one.
  if ((project.compositions?.length ?? 0) > projectLimits.compositions) throw new Error('Допустимо до 32 композиций.');
  if (listAllLayers(project).length > projectLimits.layers)
    throw new Error('Во всём проекте может быть до 200 слоёв, включая композиции.');
  try {
    return readStoredProject(writtenAndRead(project));
  } catch (failure) {
    const { message, cause } = failure as Error;
    const fault = schemaFault(project);
    // A fault without a place is one of the whole project, and the message says that already.
    const place = fault && /^[\w.]+: /.test(fault) ? fault : undefined;
    throw new Error(message, { cause: place ?? cause });
  }
}

/** Pictures are most of a project's text, and come back as they are: the very same ones, which have been checked before, are put in again. */
function writtenAndRead(project: AnimationProject): unknown {
  const pictures: unknown[] = [];
  const without = withImages(project, (image) => pictures.push(image) - 1);
  return withImages(readJson(JSON.stringify(without)) as AnimationProject, (index) => pictures[Number(index)]);
}

function withImages(project: AnimationProject, change: (image: unknown) => unknown): AnimationProject {
  return withEachLayer(project, (layer) =>
    layer.image === undefined ? layer : { ...layer, image: change(layer.image) as Layer['image'] & object },
  );
}
