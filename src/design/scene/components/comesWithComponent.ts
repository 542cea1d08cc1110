import type { NodeGraph } from '../document/NodeGraph';
import type { DesignNode } from '../nodes/DesignNode';

/**
 * Whether a layer is copied along with the component that it is a part of. Only then does it keep the key by which files say what instances
 * changed in it: two layers of one component would be mistaken for each other.
 */
export function comesWithComponent(
  graph: NodeGraph,
  { parentId }: DesignNode,
  copied: ReadonlyMap<string, unknown>,
): boolean {
  return graph.closest(parentId ?? '', ({ id, type }) => type === 'COMPONENT' && copied.has(id)) !== undefined;
}
