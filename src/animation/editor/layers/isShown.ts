import { isLayerActiveAt, type Layer } from '#animation/document';

/** Whether the layer can be seen at `time`. */
export function isShown(layer: Layer, time: number): boolean {
  return layer.visible && isLayerActiveAt(layer, time);
}

/** Whether the layer can be seen and dragged at `time`. */
export function isDraggable(layer: Layer, time: number): boolean {
  return !layer.locked && isShown(layer, time);
}
