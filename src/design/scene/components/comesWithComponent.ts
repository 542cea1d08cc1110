import type { NodeGraph } from '../document/NodeGraph';
import type { DesignNode } from '../nodes/DesignNode';
import type { DesignNodeType } from '../nodes/DesignNodeType';
import { isOwnSlotContent } from '../slots/slotFrames';

/**
 * Whether a layer is copied along with the component that it is a part of, or with an instance of that. Only then does it keep the key by which
 * files say what instances changed in it: two layers of one component would be mistaken for each other.
 */
export function comesWithComponent(
  graph: NodeGraph,
  { id, parentId }: DesignNode,
  copied: ReadonlyMap<string, unknown>,
): boolean {
  const isWithin = (type: DesignNodeType) =>
    graph.closest(parentId ?? '', (each) => each.type === type && copied.has(each.id)) !== undefined;
  return isWithin('COMPONENT') || (isWithin('INSTANCE') && !isOwnSlotContent(graph, id));
}
