import { validateProjectGraph } from '../checks/validateProjectGraph';
import { validateProjectSize } from '../checks/validateProjectImages';
import type { AnimationProject, Composition, Layer } from '../project/AnimationProject';
import { layerWithNewIds } from '../project/layerWithNewIds';
import { storeCompositionView } from './compositionAsProject';
import { duplicateProject } from './duplicateProject';
import { isGroup } from './groupId';
import { withFreeGroupNames } from './withFreeGroupNames';
import type { PastingPlace } from './withLeftCompositions';
import { withRoom } from './withRoom';

/**
 * The view with copies of these layers on top. Copied groups have an inside of their own, with the groups in it, as long as the project has room for that.
 * Compositions that somebody made to be used several times are shown by both.
 */
export function withCopiedLayers(
  view: AnimationProject,
  layers: readonly Layer[],
  { project, compositionId }: PastingPlace,
): AnimationProject {
  const { compositions = [] } = view;
  const groups = groupsIn(layers, new Map(compositions.map((composition) => [composition.id, composition])));
  if (groups.size) {
    const copy = withFreeGroupNames(duplicateProject({ ...view, layers, compositions: [...groups] }), compositions);
    const library = [...compositions, ...(copy.compositions ?? [])];
    const next = { ...view, layers: [...view.layers, ...copy.layers], compositions: library };
    if (isWithinLimits(withRoom(storeCompositionView(project, next, compositionId), compositionId))) return next;
  }
  return { ...view, layers: [...view.layers, ...layers.map((layer) => layerWithNewIds(layer))] };
}

function groupsIn(
  layers: readonly Layer[],
  library: ReadonlyMap<string, Composition>,
  found = new Set<Composition>(),
): ReadonlySet<Composition> {
  for (const { compositionId = '' } of layers) {
    const shown = library.get(compositionId);
    if (!shown || !isGroup(shown) || found.has(shown)) continue;
    found.add(shown);
    groupsIn(shown.layers, library, found);
  }
  return found;
}

function isWithinLimits(project: AnimationProject): boolean {
  try {
    validateProjectGraph(project);
    validateProjectSize(project);
    return true;
  } catch {
    return false;
  }
}
