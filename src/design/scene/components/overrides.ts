import type { NodeGraph } from '../document/NodeGraph';
import type { DesignNode } from '../nodes/DesignNode';
import type { FieldOverrides, InstanceOverrides, InstanceOverridesDraft } from './InstanceOverrides';
import { aroundChildrenOf, instancesAround } from './links';

/** `true` says that the field keeps the node's own value. */
export function setOverrideFlag(
  overrides: InstanceOverridesDraft,
  instanceId: string,
  nodeId: string,
  field: string,
  value: unknown = true,
): void {
  if (nodeId === instanceId) {
    overrides.self.set(field, value);
    return;
  }
  const fields = overrides.descendants.get(nodeId);
  if (fields) fields.set(field, value);
  else overrides.descendants.set(nodeId, new Map([[field, value]]));
}

export function getOverrideValue(
  overrides: InstanceOverrides,
  instanceId: string,
  nodeId: string,
  field: string,
): unknown {
  return overridesOf(overrides, instanceId, nodeId)?.get(field);
}

/** The instance's own fields first, with an empty node id. */
export function forEachOverride(
  overrides: InstanceOverrides,
  visit: (nodeId: string, field: string, value: unknown) => void,
): void {
  for (const [field, value] of overrides.self) visit('', field, value);
  for (const [nodeId, fields] of overrides.descendants) {
    for (const [field, value] of fields) visit(nodeId, field, value);
  }
}

/** What the instance says about the node, which may be the instance itself. */
export function overridesOf(
  { self, descendants }: InstanceOverrides,
  instanceId: string,
  nodeId: string,
): FieldOverrides | undefined {
  return nodeId === instanceId ? self : descendants.get(nodeId);
}

/** The nearest instance at or around the node. */
export function findEnclosingInstance(graph: NodeGraph, nodeId: string): DesignNode | undefined {
  return graph.closest(nodeId, ({ type }) => type === 'INSTANCE');
}

/** Whether an instance at or around the node keeps the node's own value of the field. Once a design was opened, the outermost one does. */
export function isOverridden(graph: NodeGraph, nodeId: string, field: string): boolean {
  const node = graph.getNode(nodeId);
  if (!node) return false;
  return aroundChildrenOf(node, instancesAround(graph, node)).some(({ id, instanceOverrides }) =>
    overridesOf(instanceOverrides, id, nodeId)?.has(field),
  );
}
