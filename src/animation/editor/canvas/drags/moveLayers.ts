/*
 * Moves layers from their poses at the drag's time, so steps do not add up.
 */
import type { DragLayers } from './LayerDrag';

export const moveLayers: DragLayers = ({ delta: [dx, dy], movingLayers, poseOf, write }) => {
  if (!dx && !dy) return [];
  return movingLayers.map((layer) => {
    const { x, y } = poseOf(layer);
    return write(layer, { x: x + dx, y: y + dy });
  });
};
