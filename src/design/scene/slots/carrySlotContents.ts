import type { SceneGraph } from '../document/SceneGraph';
import type { DesignNode } from '../nodes/DesignNode';
import { getSlotPropertyId, isSlotAssigned } from './slotFrames';
import { getSlotPropertyName } from './slotNames';

/** A slot with content that an instance has put there. */
export interface AssignedSlot {
  readonly frame: DesignNode;
  readonly propertyId: string;
  readonly name: string;
  /** The names of the nested instances that lead to it. */
  readonly path: readonly string[];
}

/** The filled slots among some layers of the instance, also in the instances nested there. */
export function assignedSlots(
  graph: SceneGraph,
  instance: DesignNode,
  layers: readonly DesignNode[],
  path: readonly string[] = [],
): AssignedSlot[] {
  const slots: AssignedSlot[] = [];
  for (const node of slotsAndInstances(graph, layers)) {
    const propertyId = getSlotPropertyId(node);
    if (propertyId) {
      const name = isSlotAssigned(graph, node) ? getSlotPropertyName(graph, instance, propertyId) : undefined;
      if (name !== undefined) slots.push({ frame: node, propertyId, name, path });
    } else {
      slots.push(...assignedSlots(graph, node, graph.getChildren(node.id), [...path, node.name]));
    }
  }
  return slots;
}

/** Moves what filled the slots into those of the same path and name among the instance's new layers. What finds none stays where it is. */
export function placeSlotContents(
  graph: SceneGraph,
  instance: DesignNode,
  newLayers: readonly DesignNode[],
  slots: readonly AssignedSlot[],
): void {
  for (const { frame, propertyId, name, path } of slots) {
    const target = findSlot(graph, instance, newLayers, name, path);
    const targetId = target && getSlotPropertyId(target.frame);
    if (!target || !targetId) continue;
    const assignments: Record<string, string> = { ...target.owner.componentPropertyAssignments };
    // Variants may share the property of their slots.
    if (target.owner === instance) delete assignments[propertyId];
    if (Object.hasOwn(assignments, targetId)) continue;
    for (const child of graph.getChildren(target.frame.id)) graph.deleteNode(child.id);
    for (const child of graph.getChildren(frame.id)) {
      graph.insertChildAt(child.id, target.frame.id, target.frame.childIds.length);
    }
    graph.updateNode(target.owner.id, { componentPropertyAssignments: { ...assignments, [targetId]: '' } });
  }
}

function findSlot(
  graph: SceneGraph,
  owner: DesignNode,
  layers: readonly DesignNode[],
  name: string,
  [next, ...path]: readonly string[],
): { owner: DesignNode; frame: DesignNode } | undefined {
  const found = slotsAndInstances(graph, layers);
  if (next !== undefined) {
    const nested = found.find((node) => node.type === 'INSTANCE' && !getSlotPropertyId(node) && node.name === next);
    return nested && findSlot(graph, nested, graph.getChildren(nested.id), name, path);
  }
  const frame = found.find((node) => {
    const propertyId = getSlotPropertyId(node);
    return propertyId !== undefined && getSlotPropertyName(graph, owner, propertyId) === name;
  });
  return frame && { owner, frame };
}

/** The nearest slots and instances at or below the layers; neither are looked into. */
function slotsAndInstances(graph: SceneGraph, layers: readonly DesignNode[]): DesignNode[] {
  return layers.flatMap((layer) =>
    getSlotPropertyId(layer) || layer.type === 'INSTANCE'
      ? [layer]
      : slotsAndInstances(graph, graph.getChildren(layer.id)),
  );
}
