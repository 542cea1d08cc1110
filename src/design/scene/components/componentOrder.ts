import type { NodeGraph } from '../document/NodeGraph';
import type { DesignNode } from '../nodes/DesignNode';

/** As people read: from the top, from the left, then by name. */
export function compareByPosition(a: DesignNode, b: DesignNode): number {
  return a.y - b.y || a.x - b.x || a.name.localeCompare(b.name);
}

export function firstComponentChild(graph: NodeGraph, node: DesignNode): DesignNode | undefined {
  return graph
    .getChildren(node.id)
    .filter(({ type }) => type === 'COMPONENT')
    .sort(compareByPosition)[0];
}
