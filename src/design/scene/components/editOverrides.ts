import type { NodeGraph } from '../document/NodeGraph';
import { noteEdit } from '../document/writeNode';
import type { DesignNode } from '../nodes/DesignNode';
import { writable } from '../nodes/NodeRecord';
import { cloneInstanceOverrides, type InstanceOverridesDraft } from './InstanceOverrides';

/** Changes what an instance keeps without telling: it looks as before. An undo history sees it all the same. */
export function editOverrides(
  graph: NodeGraph,
  instance: DesignNode,
  edit: (overrides: InstanceOverridesDraft) => void,
): void {
  const overrides = cloneInstanceOverrides(instance.instanceOverrides);
  edit(overrides);
  graph.willChangeNode(instance, false, { instanceOverrides: overrides });
  noteEdit(graph, instance, ['instanceOverrides']);
  writable(instance).instanceOverrides = overrides;
}
