import type { NodeGraph } from '../document/NodeGraph';
import type { DesignNode } from '../nodes/DesignNode';
import { editOverrides } from './editOverrides';
import { createInstanceOverrides } from './InstanceOverrides';
import { overridesOf, setOverrideFlag } from './overrides';

/** Makes what was changed in a nested instance changes of the one around it, before the nested one becomes a frame. */
export function giveOverrides(graph: NodeGraph, nested: DesignNode, outer: DesignNode): void {
  const { self, descendants } = nested.instanceOverrides;
  if (!self.size && !descendants.size) return;
  editOverrides(graph, outer, (overrides) => {
    for (const [nodeId, fields] of [[nested.id, self] as const, ...descendants])
      for (const [field, value] of fields) {
        const isKnown = overridesOf(overrides, outer.id, nodeId)?.has(field);
        if (!isKnown) setOverrideFlag(overrides, outer.id, nodeId, field, value);
      }
  });
  graph.updateNode(nested.id, { instanceOverrides: createInstanceOverrides() });
}
