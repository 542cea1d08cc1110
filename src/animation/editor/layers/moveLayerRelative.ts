import type { Layer } from '#animation/document';

/**
 * The layers with one put directly above another (`before`, as the layers panel lists the top one first) or directly below it.
 * The list itself when nothing moves: a locked layer stays where it is.
 */
export function moveLayerRelative(
  layers: readonly Layer[],
  draggedId: string,
  targetId: string,
  before: boolean,
): readonly Layer[] {
  const dragged = layers.find(({ id }) => id === draggedId);
  if (!dragged || dragged.locked || draggedId === targetId) return layers;
  const others = layers.filter((layer) => layer !== dragged);
  const target = others.findIndex(({ id }) => id === targetId);
  if (target < 0) return layers;
  const moved = others.toSpliced(before ? target + 1 : target, 0, dragged);
  return moved.every((layer, place) => layer === layers[place]) ? layers : moved;
}
