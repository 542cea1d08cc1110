import type { DesignNode, SceneGraph, Size } from '#design/scene';

/** Gives a set the room that its variants need. A variable that gave it another size does so no more. */
export function resizeSet(graph: SceneGraph, set: DesignNode, size: Size): void {
  for (const side of ['width', 'height'] as const) if (size[side] !== set[side]) graph.unbindVariable(set.id, side);
  graph.updateNode(set.id, size);
}
