import type { AnimationProject } from '../project/AnimationProject';
import { duplicateProject } from './duplicateProject';
import { withFreeGroupNames } from './withFreeGroupNames';

/** The view with a project's layers on top of its own, as new layers with new compositions, and long enough for both. */
export function mergeClipboardProject(
  view: AnimationProject,
  pasted: AnimationProject,
): { view: AnimationProject; ids: string[] } {
  const { duration, layers, compositions = [] } = duplicateProject(withFreeGroupNames(pasted, view.compositions));
  return {
    view: {
      ...view,
      duration: Math.max(view.duration, duration),
      layers: [...view.layers, ...layers],
      compositions: [...(view.compositions ?? []), ...compositions],
    },
    ids: layers.map(({ id }) => id),
  };
}
