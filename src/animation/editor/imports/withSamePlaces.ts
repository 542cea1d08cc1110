import { type AnimationProject, layerThrough, offsetLayers } from '#animation/document';
import {
  type Affine,
  applyAffine,
  boxAround,
  identity,
  invertAffine,
  joinAffines,
  translation,
  type Vector,
} from '#basics';
import type { FilmPlace } from '../clipboard/placeInFilm';
import { shownBounds } from '../layers/shownBounds';

/**
 * Layers of a film for one of another size: what lay in the middle lies in the middle there. With `there`, by which the view lies in the same film, they lie
 * where they did in that. What was seen at `time` and would lie outside comes into the middle itself.
 */
export function withSamePlaces(
  copied: AnimationProject,
  view: AnimationProject,
  time = 0,
  film: FilmPlace = { ...copied, matrix: identity },
  there?: Affine,
): AnimationProject {
  const { layers } = copied;
  const toView = there
    ? invertAffine(there)
    : translation((view.width - film.width) / 2, (view.height - film.height) / 2);
  const way = joinAffines(toView, film.matrix).map((part) => Math.round(part * 1e9) / 1e9);
  if (!layers.length || way.every((part, k) => part === identity[k])) return copied;
  const box = boxAround(layers.map((layer) => shownBounds(layer, time, copied)));
  const middle: Vector = [(box.minX + box.maxX) / 2, (box.minY + box.maxY) / 2];
  const [before, after] = [film.matrix, way].map((matrix) => applyAffine(matrix, middle));
  const intoView = (place: 0 | 1, side: 'width' | 'height') => {
    const wasSeen = before[place] >= 0 && before[place] <= film[side];
    const isSeen = after[place] >= 0 && after[place] <= view[side];
    return wasSeen && !isSeen ? view[side] / 2 - after[place] : 0;
  };
  const placed = layers.map((layer) => layerThrough(layer, way));
  return { ...copied, layers: offsetLayers(placed, [intoView(0, 'width'), intoView(1, 'height')]) };
}
