import type { AnimationProject, Composition, Layer } from '../project/AnimationProject';
import { duplicateProject } from './duplicateProject';
import { isGroup } from './groupId';
import { withFreeGroupNames } from './withFreeGroupNames';

/**
 * The view with copies of these layers on top. Copied groups have an inside of their own, with the groups in it. Compositions that somebody made to be used
 * several times are shown by both.
 */
export function withCopiedLayers(view: AnimationProject, layers: readonly Layer[]): AnimationProject {
  const { compositions = [] } = view;
  const groups = groupsIn(layers, new Map(compositions.map((composition) => [composition.id, composition])));
  const copy = withFreeGroupNames(duplicateProject({ ...view, layers, compositions: [...groups] }), compositions);
  return {
    ...view,
    layers: [...view.layers, ...copy.layers],
    ...(groups.size > 0 && { compositions: [...compositions, ...(copy.compositions ?? [])] }),
  };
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
