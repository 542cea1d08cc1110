/*
 * Reads what a plan added back out of the graph, by the ids in that plan, and returns it as a new
 * plan with cloned values. The lists of ids are carried over as they are, and one missing entry
 * makes the whole capture fail.
 */
import type { NodeGraph } from '../document/NodeGraph';
import { cloneNodeFields } from '../nodes/cloneNodeFields';
import type { TransferPlan } from './TransferPlan';

/** The plan as it would have to be to bring back what became of it in the document. */
export function captureTransferState(graph: NodeGraph, plan: TransferPlan): TransferPlan {
  return {
    ...plan,
    nodes: plan.nodes.map(({ id }) => {
      const node = find(graph.nodes, 'node', id);
      if (node.parentId === null) throw new Error(`Missing transferred parent ${id}`);
      // The parent is the present one, so a node moved since is captured in its new place.
      return { id, type: node.type, parentId: node.parentId, props: cloneNodeFields(node, null) };
    }),
    variables: plan.variables.map(({ id }) => structuredClone(find(graph.variables, 'variable', id))),
    collections: plan.collections.map(({ id }) => structuredClone(find(graph.variableCollections, 'collection', id))),
    activeModes: Object.fromEntries(
      Object.keys(plan.activeModes).map((id) => [id, find(graph.activeMode, 'active mode', id)]),
    ),
    images: Object.fromEntries(
      Object.keys(plan.images).map((hash) => [hash, new Uint8Array(find(graph.images, 'image', hash))]),
    ),
  };
}

/**
 * Throws instead of skipping, so a capture is never partial.
 */
function find<Item>(table: ReadonlyMap<string, Item>, kind: string, id: string): Item {
  const item = table.get(id);
  if (item === undefined) throw new Error(`Missing transferred ${kind} ${id}`);
  return item;
}
