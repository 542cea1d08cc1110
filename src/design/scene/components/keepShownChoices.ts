import type { NodeGraph } from '../document/NodeGraph';
import type { DesignNode } from '../nodes/DesignNode';
import { findPropertyReferences } from './componentProperties';
import { markInstanceOverrides } from './markInstanceOverrides';
import { choosingInstance } from './propertyValues';

/**
 * For a layer of an instance whose fields no longer follow variables: what was chosen before for their properties would come back. What shows
 * becomes the choice; where other layers with the property show something else, each keeps its own.
 */
export function keepShownChoices(graph: NodeGraph, node: DesignNode, fields: readonly string[]): void {
  for (const { propertyId, field: followed } of node.componentPropertyReferences) {
    const field = followed === 'TEXT' ? 'text' : 'visible';
    if (followed === 'SLOT_CONTENT' || followed === 'INSTANCE_SWAP' || !fields.includes(field)) continue;
    const instance = choosingInstance(graph, node, propertyId);
    const { [propertyId]: chosen, ...others } = instance?.componentPropertyAssignments ?? {};
    const shown = String(node[field]);
    if (!instance || chosen === undefined || chosen === shown) continue;
    const uses = findPropertyReferences(graph, instance, propertyId).filter((use) => use.field === followed);
    for (const use of uses) markInstanceOverrides(graph, use.node.id, [field]);
    const isShared = uses.every((use) => String(use.node[field]) === shown);
    graph.updateNode(instance.id, {
      componentPropertyAssignments: isShared ? { ...others, [propertyId]: shown } : others,
    });
  }
}
