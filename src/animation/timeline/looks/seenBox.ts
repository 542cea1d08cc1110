import {
  type AnimationProject,
  effectsReach,
  type Layer,
  layerBoundsAt,
  layerPoseAt,
  sharpBounds,
  unplaced,
} from '#animation/document';
import type { Box } from '#basics';

export type Size = Pick<Layer, 'width' | 'height'>;

/** The least box around a layer's middle that holds what it shows at `time`, in its own pixels. */
export function seenBox(layer: Layer, time: number, view: AnimationProject): Size {
  const { width, height } = layerPoseAt(layer, time);
  const isGroup = view.compositions?.some(({ id }) => id === layer.compositionId);
  // One that is cut to its box keeps what it shows at its resting size, so its sides have to keep their keys.
  const { width: widths = [], height: heights = [] } = layer.tracks;
  const sides = { width: widths, height: heights };
  const unmoved = { ...layer, ...unplaced, visible: true, opacity: 100, tracks: sides };
  const box = isGroup && layerBoundsAt(unmoved, time, view, [], withEffects);
  if (!box) return { width, height };
  return { width: 2 * Math.max(-box.minX, box.maxX), height: 2 * Math.max(-box.minY, box.maxY) };
}

/** A card would lose its shadow to a box without it. */
function withEffects(layer: Layer, time: number): Box {
  const reach = effectsReach(layer.effects, time);
  const { minX, minY, maxX, maxY } = sharpBounds(layer, time);
  return { minX: minX - reach, minY: minY - reach, maxX: maxX + reach, maxY: maxY + reach };
}
