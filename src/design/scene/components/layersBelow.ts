import type { NodeGraph } from '../document/NodeGraph';
import type { DesignNode } from '../nodes/DesignNode';

/** Everything in a node; instances in it as they are seen from outside. */
export function layersBelow(graph: NodeGraph, id: string): DesignNode[] {
  return graph
    .getChildren(id)
    .flatMap((child) => [child, ...(child.type === 'INSTANCE' ? [] : layersBelow(graph, child.id))]);
}
