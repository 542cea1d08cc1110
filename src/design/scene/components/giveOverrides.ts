/*
 * Moves what a nested instance has recorded into the record of the instance around it, then
 * empties the nested record. Texts and visibility chosen by properties join as bare flags, as they
 * are kept in assignments and not among the overrides.
 */
import type { NodeGraph } from '../document/NodeGraph';
import type { DesignNode } from '../nodes/DesignNode';
import { editOverrides } from './editOverrides';
import { createInstanceOverrides, type FieldOverrides } from './InstanceOverrides';
import { layersBelow } from './layersBelow';
import { overridesOf, setOverrideFlag } from './overrides';
import { choosingInstance } from './propertyValues';

/** Makes what was changed in a nested instance changes of the one around it, before the nested one becomes a frame. */
export function giveOverrides(graph: NodeGraph, nested: DesignNode, outer: DesignNode): void {
  const { self, descendants } = nested.instanceOverrides;
  const chosen = chosenFields(graph, nested);
  if (!self.size && !descendants.size && !chosen.length) return;
  editOverrides(graph, outer, (overrides) => {
    for (const [nodeId, fields] of [[nested.id, self] as const, ...descendants, ...chosen])
      for (const [field, value] of fields) {
        // What the outer instance says already wins. The draft is asked again for each field, so
        // earlier entries also beat later ones: a text noted in `descendants` is not replaced by
        // the `true` that its property would bring.
        const isKnown = overridesOf(overrides, outer.id, nodeId)?.has(field);
        if (!isKnown) setOverrideFlag(overrides, outer.id, nodeId, field, value);
      }
  });
  graph.updateNode(nested.id, { instanceOverrides: createInstanceOverrides() });
}

/** What its layers say or hide by properties, which are gone with it. */
function chosenFields(graph: NodeGraph, nested: DesignNode): readonly (readonly [string, FieldOverrides])[] {
  const { componentPropertyAssignments } = nested;
  if (!Object.keys(componentPropertyAssignments).length) return [];
  return layersBelow(graph, nested.id).flatMap((layer) =>
    layer.componentPropertyReferences.flatMap(({ propertyId, field }) => {
      if (field !== 'TEXT' && field !== 'VISIBLE') return [];
      // A property counts only where the nested instance itself is the one that chooses it.
      const isChosen =
        propertyId in componentPropertyAssignments && choosingInstance(graph, layer, propertyId) === nested;
      return isChosen ? [[layer.id, new Map([[field === 'TEXT' ? 'text' : 'visible', true]])] as const] : [];
    }),
  );
}
