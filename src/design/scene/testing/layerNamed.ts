import type { SceneGraph } from '../document/SceneGraph';
import type { DesignNode } from '../nodes/DesignNode';

/** The first layer with this name below a node. */
export function layerNamed(graph: SceneGraph, parentId: string, name: string): DesignNode {
  const found = graph.flattenTree(parentId).find(({ node }) => node.name === name);
  if (!found) throw new Error(`${parentId} holds no ${name}`);
  return found.node;
}
