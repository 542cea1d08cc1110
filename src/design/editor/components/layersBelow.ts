import type { DesignNode, SceneGraph } from '#design/scene';

/** Everything in a node; instances in it as they are seen from outside. */
export function layersBelow(graph: SceneGraph, id: string): DesignNode[] {
  return graph
    .getChildren(id)
    .flatMap((child) => [child, ...(child.type === 'INSTANCE' ? [] : layersBelow(graph, child.id))]);
}
