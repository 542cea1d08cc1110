import { type AnimationProject, type Layer, layerBoundsAt, sharpBounds } from '#animation/document';
import type { Box } from '#basics';

/** The box around what a layer shows at `time`, in its composition. A group is as large as what is in it; an empty one, as its frame. */
export function shownBounds(layer: Layer, time: number, view: AnimationProject): Box {
  const { opacity: _, ...tracks } = layer.tracks;
  const seen = { ...layer, visible: true, opacity: 100, tracks };
  return (layer.compositionId && layerBoundsAt(seen, time, view, [], sharpBounds)) || sharpBounds(layer, time);
}

/** The same in the layer's own coordinates, before it is placed, scaled and turned. */
export function ownBounds(layer: Layer, time: number, view: AnimationProject): Box {
  const { x, y, scaleX, scaleY, rotation, anchorX, anchorY, ...tracks } = layer.tracks;
  const unplaced = { x: 0, y: 0, scaleX: 1, scaleY: 1, rotation: 0, anchorX: 0, anchorY: 0 };
  return shownBounds({ ...layer, ...unplaced, tracks }, time, view);
}
