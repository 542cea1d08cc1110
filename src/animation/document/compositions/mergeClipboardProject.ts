import type { AnimationProject, Layer } from '../project/AnimationProject';
import { duplicateProject } from './duplicateProject';
import { withFreeGroupNames } from './withFreeGroupNames';
import { withLayerEnd } from './withLayerEnd';
import { type PastingPlace, withLeftCompositions } from './withLeftCompositions';

/**
 * The view with a project's layers on top of its own, as new layers with new compositions, and long enough for both. All stay at their times: what lasted
 * to the end of the shorter one is over there. With the `place` of the view, what an earlier pasting has left behind there is used again.
 */
export function mergeClipboardProject(
  view: AnimationProject,
  pasted: AnimationProject,
  place?: PastingPlace,
): { view: AnimationProject; ids: string[] } {
  const fresh = duplicateProject(pasted);
  const copy = withFreeGroupNames(place ? withLeftCompositions(fresh, view, place) : fresh, view.compositions);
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
