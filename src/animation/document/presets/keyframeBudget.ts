import { projectWeight } from '../checks/isTooComplex';
import { projectLimits } from '../checks/projectLimits';
import { withoutLeftGroups } from '../compositions/withRoom';
import { maxEffectsPerLayer } from '../effects/validateLayerEffects';
import type { AnimationProject, Layer } from '../project/AnimationProject';

/** How many more effects a layer and how many more keys its project may take; below 0 when there are too many already. */
export interface KeyframeBudget {
  effects: number;
  keys: number;
}

/** What is left for the layer, or for a new one. It needs the whole project, not the composition that is open. */
export function keyframeBudget(project: AnimationProject, layer?: Layer): KeyframeBudget {
  const edited = project.compositions?.find(({ layers }) => layers.some(({ id }) => id === layer?.id));
  const { effects, keys } = projectWeight(withoutLeftGroups(project, edited?.id ?? null));
  return {
    effects: Math.min(projectLimits.effects - effects, maxEffectsPerLayer - (layer?.effects?.length ?? 0)),
    keys: projectLimits.keys - keys,
  };
}
