import type { NodeGraph } from '../document/NodeGraph';
import type { DesignNode } from '../nodes/DesignNode';

/**
 * The component property whose content the frame holds; undefined for what is no slot. A slot that has become a component, and its instances,
 * still name it, but show what the component holds.
 */
export function getSlotPropertyId({ type, componentPropertyReferences }: DesignNode): string | undefined {
  if (type === 'COMPONENT' || type === 'INSTANCE') return undefined;
  return componentPropertyReferences.find(({ field }) => field === 'SLOT_CONTENT')?.propertyId;
}

/** Whether the instance around the frame has content of its own in it. */
export function isSlotAssigned(
  graph: NodeGraph,
  frame: DesignNode,
  propertyId: string | undefined = getSlotPropertyId(frame),
): boolean {
  const instance = propertyId && instanceAround(graph, frame);
  return instance ? Object.hasOwn(instance.componentPropertyAssignments, propertyId) : false;
}

/** Whether the node lies in a slot whose content the nearest instance around it has chosen. */
export function isOwnSlotContent(graph: NodeGraph, nodeId: string): boolean {
  const parentId = graph.getNode(nodeId)?.parentId ?? '';
  const around = graph.closest(parentId, (each) => each.type === 'INSTANCE' || isSlotAssigned(graph, each));
  return around !== undefined && around.type !== 'INSTANCE';
}

/** The nearest instance that holds the node, which isn't the node itself. */
export function instanceAround(graph: NodeGraph, { parentId }: DesignNode): DesignNode | undefined {
  return parentId === null ? undefined : graph.closest(parentId, ({ type }) => type === 'INSTANCE');
}

/** The slots below a node; neither slots nor instances are looked into. */
export function findSlotFrames(graph: NodeGraph, node: DesignNode): DesignNode[] {
  return graph.getChildren(node.id).flatMap((child) => {
    if (getSlotPropertyId(child)) return [child];
    return child.type === 'INSTANCE' ? [] : findSlotFrames(graph, child);
  });
}
