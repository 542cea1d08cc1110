import type { Vector } from '#basics';
import type { Layer } from './AnimationProject';
import { mapLayerValues } from './mapLayerValues';

/** The layers moved as a whole: keys of a position move along. */
export function offsetLayers(layers: readonly Layer[], [dx, dy]: Vector): Layer[] {
  return layers.map((layer) => mapLayerValues(layer, { x: (x) => x + dx, y: (y) => y + dy }));
}
