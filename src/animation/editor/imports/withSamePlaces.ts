import { type AnimationProject, offsetLayers } from '#animation/document';
import { boxAround } from '#basics';
import { shownBounds } from '../layers/shownBounds';

/**
 * Layers of a film for one of another size: what lay in the middle lies in the middle there. What was seen at `time` and would lie outside comes into the
 * middle itself.
 */
export function withSamePlaces(film: AnimationProject, view: AnimationProject, time = 0): AnimationProject {
  const { layers } = film;
  if (!layers.length || (film.width === view.width && film.height === view.height)) return film;
  const box = boxAround(layers.map((layer) => shownBounds(layer, time, film)));
  const wayAlong = (middle: number, from: number, to: number) => {
    const place = middle + (to - from) / 2;
    const wasSeen = middle >= 0 && middle <= from;
    return wasSeen && (place < 0 || place > to) ? to / 2 - middle : (to - from) / 2;
  };
  const dx = wayAlong((box.minX + box.maxX) / 2, film.width, view.width);
  const dy = wayAlong((box.minY + box.maxY) / 2, film.height, view.height);
  return { ...film, layers: offsetLayers(layers, [dx, dy]) };
}
