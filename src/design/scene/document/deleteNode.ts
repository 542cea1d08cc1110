import type { DesignNode } from '../nodes/DesignNode';
import { forgetCombinedOutlines } from './combinedOutlines';
import { leaveInstance } from './instanceIndex';
import { removeFromChildren } from './moveNodes';
import type { NodeGraph } from './NodeGraph';

/** `release` sees each instance before it and what it holds are gone. */
export function deleteNode(graph: NodeGraph, id: string, release?: (instance: DesignNode) => void): void {
  const node = graph.nodes.get(id);
  if (!node || id === graph.rootId) return;
  const parent = graph.parentOf(node);
  graph.willChangeNode(node, true);
  graph.willChangeNode(parent);
  removeFromChildren(parent, id);
  removeSubtree(graph, node, release);
  forgetCombinedOutlines(graph, parent);
}

/** The lists of nodes that go stay as they are, which tells what was where and saves searching them for each child. */
function removeSubtree(graph: NodeGraph, node: DesignNode, release?: (instance: DesignNode) => void): void {
  if (node.type === 'INSTANCE') release?.(node);
  for (const childId of [...node.childIds]) {
    const child = graph.nodes.get(childId);
    if (!child) continue;
    graph.willChangeNode(child, true);
    removeSubtree(graph, child, release);
  }
  leaveInstance(graph, node);
  graph.nodes.delete(node.id);
  graph.emitter.emit('node:deleted', node.id, node.parentId);
}
