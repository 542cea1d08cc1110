import { type AnimationProject, type Layer, layerBoundsAt, sharpBounds, unplaced } from '#animation/document';
import type { Box } from '#basics';

/** The box around what a layer shows at `time`, in its composition. A group is as large as what is in it; an empty one, as its frame. */
export function shownBounds(layer: Layer, time: number, view: AnimationProject): Box {
  const { opacity: _, ...tracks } = layer.tracks;
  const seen = { ...layer, visible: true, opacity: 100, tracks };
  return (layer.compositionId && layerBoundsAt(seen, time, view, [], sharpBounds)) || sharpBounds(layer, time);
}

/** The same in the layer's own coordinates, before it is placed, scaled and turned. */
export function ownBounds(layer: Layer, time: number, view: AnimationProject): Box {
  const tracks = Object.fromEntries(Object.entries(layer.tracks).filter(([property]) => !(property in unplaced)));
  return shownBounds({ ...layer, ...unplaced, tracks }, time, view);
}
