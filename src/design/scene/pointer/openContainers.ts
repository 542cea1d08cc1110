import type { NodeGraph } from '../document/NodeGraph';
import type { DesignNode } from '../nodes/DesignNode';

/** Whether clicks go through the node to what it holds. */
export function isOpenContainer(graph: NodeGraph, node: DesignNode): boolean {
  if (node.type === 'COMPONENT_SET') return true;
  if (!node.childIds.length) return false;
  return node.type === 'SECTION' || (node.type === 'FRAME' && isTopLevel(graph, node));
}

/** An auto layout frame directly on a page or in a section is picked at its free area too. */
export function isTopLevelAutoLayout(graph: NodeGraph, node: DesignNode): boolean {
  return node.type === 'FRAME' && node.layoutMode !== 'NONE' && isTopLevel(graph, node);
}

function isTopLevel(graph: NodeGraph, node: DesignNode): boolean {
  const parentType = graph.parentOf(node)?.type;
  return parentType === 'CANVAS' || parentType === 'SECTION';
}
