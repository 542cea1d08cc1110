import type { AnimationProject, Layer } from '../project/AnimationProject';
import { duplicateProject } from './duplicateProject';
import { withFreeGroupNames } from './withFreeGroupNames';
import { withLayerEnd } from './withLayerEnd';

/**
 * The view with a project's layers on top of its own, as new layers with new compositions, and long enough for both. All stay at their times: what lasted
 * to the end of the shorter one is over there.
 */
export function mergeClipboardProject(
  view: AnimationProject,
  pasted: AnimationProject,
): { view: AnimationProject; ids: string[] } {
  const copy = duplicateProject(withFreeGroupNames(pasted, view.compositions));
  const duration = Math.max(view.duration, copy.duration);
  const endingThere = (layer: Layer) => withLayerEnd(layer, layer.outPoint, { duration });
  const own = view.layers.map((layer) =>
    layer.outPoint === view.duration && duration > view.duration ? endingThere(layer) : layer,
  );
  return {
    view: {
      ...view,
      duration,
      layers: [...own, ...copy.layers.map(endingThere)],
      compositions: [...(view.compositions ?? []), ...(copy.compositions ?? [])],
    },
    ids: copy.layers.map(({ id }) => id),
  };
}
