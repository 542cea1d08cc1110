/*
 * Keeps a lookup from a component's id to the set of ids of instances that follow it. A node
 * enters with its present `type` and `componentId` and leaves by the same two, so leaving has to
 * come before either changes.
 */
import type { DesignNode } from '../nodes/DesignNode';
import type { NodeGraph } from './NodeGraph';

type Instance = Pick<DesignNode, 'id' | 'type' | 'componentId'>;

/** Lists an instance under its component. */
export function enterInstance({ instanceIndex }: NodeGraph, instance: Instance): void {
  if (instance.type !== 'INSTANCE' || !instance.componentId) return;
  const { id, componentId } = instance;
  const instances = instanceIndex.get(componentId);
  if (instances) instances.add(id);
  else instanceIndex.set(componentId, new Set([id]));
}

export function leaveInstance({ instanceIndex }: NodeGraph, instance: Instance): void {
  if (instance.type !== 'INSTANCE' || !instance.componentId) return;
  const { id, componentId } = instance;
  const instances = instanceIndex.get(componentId);
  instances?.delete(id);
  // The entry goes with its last instance, so no empty sets pile up under components without
  // instances.
  if (!instances?.size) instanceIndex.delete(componentId);
}
