import type { NodeGraph } from '../document/NodeGraph';
import type { DesignNode } from '../nodes/DesignNode';
import { cloneInstanceOverrides, type InstanceOverrides } from './InstanceOverrides';
import { setOverrideFlag } from './overrides';

/** Makes what an outer instance changed in a nested one the nested one's own. */
export function takeOverrides(graph: NodeGraph, { descendants }: InstanceOverrides, nested: DesignNode): void {
  const own = cloneInstanceOverrides(nested.instanceOverrides);
  for (const nodeId of [nested.id, ...graph.flattenTree(nested.id).map(({ node }) => node.id)]) {
    for (const [field, value] of descendants.get(nodeId) ?? []) {
      // Links lead to the outer instance's component; the nested one knows its own.
      const isLink = field === 'sourceComponentId' || (field === 'componentId' && nodeId === nested.id);
      if (!isLink) setOverrideFlag(own, nested.id, nodeId, field, value);
    }
  }
  graph.updateNode(nested.id, { instanceOverrides: own });
}
