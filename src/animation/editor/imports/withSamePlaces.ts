import { type AnimationProject, layerThrough, offsetLayers } from '#animation/document';
import {
  type Affine,
  applyAffine,
  type Box,
  boxAround,
  commonBox,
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

/**
 * Whether the layers can lie in the view by the same coordinates as in their film: all that was seen of them at `time` is seen there, too. What fills its
 * film would leave a larger one half empty.
 */
export function fitsByCoordinates(
  copied: AnimationProject,
  view: AnimationProject,
  time = 0,
  film: FilmPlace = { ...copied, matrix: identity },
): boolean {
  const inFilm = copied.layers.map((layer) => shownBounds(layerThrough(layer, film.matrix), time, copied));
  const seen = commonBox(boxAround(inFilm), frameOf(film));
  return seen !== null && !holds(seen, frameOf(film)) && holds(frameOf(view), seen);
}

const frameOf = ({ width, height }: Pick<AnimationProject, 'width' | 'height'>): Box => ({
  minX: 0,
  minY: 0,
  maxX: width,
  maxY: height,
});

function holds(outer: Box, inner: Box): boolean {
  const isWithin = outer.minX <= inner.minX && outer.minY <= inner.minY;
  return isWithin && outer.maxX >= inner.maxX && outer.maxY >= inner.maxY;
}
