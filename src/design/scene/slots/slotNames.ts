/*
 * Looks up the name of a slot property by its id, among the definitions that definitionHolders
 * gives for an instance.
 */
import { definitionHolders } from '../components/mainComponent';
import type { NodeGraph } from '../document/NodeGraph';
import type { DesignNode } from '../nodes/DesignNode';

/** What the instance's component calls the slot with this property. */
export function getSlotPropertyName(graph: NodeGraph, instance: DesignNode, propertyId: string): string | undefined {
  // An id that only belongs to another property type gives undefined.
  return definitionHolders(graph, instance)
    .flatMap(({ componentPropertyDefinitions }) => componentPropertyDefinitions)
    .find(({ id, type }) => id === propertyId && type === 'SLOT')?.name;
}
