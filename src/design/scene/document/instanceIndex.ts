import type { DesignNode } from '../nodes/DesignNode';
import type { NodeGraph } from './NodeGraph';

type Instance = Pick<DesignNode, 'id' | 'type' | 'componentId'>;

/** Lists an instance under its component. */
export function enterInstance({ instanceIndex }: NodeGraph, { id, type, componentId }: Instance): void {
  if (type !== 'INSTANCE' || !componentId) return;
  const instances = instanceIndex.get(componentId);
  if (instances) instances.add(id);
  else instanceIndex.set(componentId, new Set([id]));
}

export function leaveInstance({ instanceIndex }: NodeGraph, { id, type, componentId }: Instance): void {
  if (type !== 'INSTANCE' || !componentId) return;
  const instances = instanceIndex.get(componentId);
  instances?.delete(id);
  if (!instances?.size) instanceIndex.delete(componentId);
}
