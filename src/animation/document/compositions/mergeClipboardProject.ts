import type { AnimationProject } from '../project/AnimationProject';
import { storeCompositionView } from './compositionAsProject';
import { duplicateProject } from './duplicateProject';
import { withDuration } from './withDuration';
import { withFreeGroupNames } from './withFreeGroupNames';
import { withLayerEnd } from './withLayerEnd';
import { type PastingPlace, withLeftCompositions } from './withLeftCompositions';

/**
 * The view with a project's layers on top of its own, as new layers with new compositions, and long enough for both. Where that makes the view longer, what
 * lasted to its end still does, such as its ground; what comes stays at its times. With the `place` of the view, what an earlier pasting has left behind
 * there is used again, and groups that also show elsewhere keep their time.
 */
export function mergeClipboardProject(
  view: AnimationProject,
  pasted: AnimationProject,
  place?: PastingPlace,
): { view: AnimationProject; ids: string[] } {
  const fresh = duplicateProject(pasted);
  const copy = withFreeGroupNames(place ? withLeftCompositions(fresh, view, place) : fresh, view.compositions);
  const duration = Math.max(view.duration, copy.duration);
  const project = place ? storeCompositionView(place.project, view, place.compositionId) : view;
  const longer = withDuration(view, { duration, fps: view.fps }, project, 'stay');
  return {
    view: {
      ...longer,
      layers: [...longer.layers, ...copy.layers.map((layer) => withLayerEnd(layer, layer.outPoint, { duration }))],
      compositions: [...(longer.compositions ?? []), ...(copy.compositions ?? [])],
    },
    ids: copy.layers.map(({ id }) => id),
  };
}
