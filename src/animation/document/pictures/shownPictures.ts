import { artworkLoad } from '../artwork/validatePreservedSvg';
import { isGroup } from '../compositions/groupId';
import type { AnimationProject, Layer } from '../project/AnimationProject';

/** Whether a layer shows exactly one picture, in whose place another one can come. */
export function showsOnePicture(layer: Layer, project: AnimationProject): boolean {
  return shownPictures(layer, project).size === 1;
}

/** The addresses of all pictures that a layer shows, also in its artwork and in its group. Other compositions are edited for themselves. */
export function shownPictures({ image, svg, compositionId }: Layer, project: AnimationProject): ReadonlySet<string> {
  const composition = project.compositions?.find(({ id }) => id === compositionId);
  const layers = composition && isGroup(composition) ? composition.layers : [];
  if (composition) return new Set(layers.flatMap((layer) => [...shownPictures(layer, project)]));
  return new Set(image ? [image.source] : svg ? artworkLoad(svg).pictures.keys() : []);
}
