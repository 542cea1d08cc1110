import type { DesignNode, SceneGraph } from '#design/scene';

export type WritingDirection = 'LTR' | 'RTL';

/** From which side a frame lines up its children. */
export function resolveLayoutDirection(graph: SceneGraph, node: DesignNode): WritingDirection {
  const decider = graph.closest(node.id, ({ layoutDirection }) => layoutDirection !== 'AUTO');
  return decider ? ownDirection(decider, 'LTR') : 'LTR';
}

export function ownDirection({ layoutDirection }: DesignNode, inherited: WritingDirection): WritingDirection {
  return layoutDirection === 'AUTO' ? inherited : layoutDirection;
}

/** The direction in what holds the layer; undefined for one that lies in nothing. */
export function directionAround(
  graph: SceneGraph,
  { parentId }: Pick<DesignNode, 'parentId'>,
): WritingDirection | undefined {
  const parent = graph.getNode(parentId ?? '');
  return parent && resolveLayoutDirection(graph, parent);
}
