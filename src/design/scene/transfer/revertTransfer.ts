/*
 * Takes a plan's nodes, variables and collections out of a graph. It first reads the whole graph
 * and throws if anything outside the plan depends on them, and only then deletes, so a refusal
 * leaves the graph unchanged.
 */
import type { NodeGraph } from '../document/NodeGraph';
import { isAlias } from '../variables/resolveVariable';
import { nodeReferences } from './nodeReferences';
import type { TransferPlan } from './TransferPlan';

/** Takes everything of the plan out again, unless something else has come to depend on it. Images stay. */
export function revertTransfer(graph: NodeGraph, plan: TransferPlan): void {
  const nodeIds = new Set(plan.nodes.map(({ id }) => id));
  // Wider than nodeIds, as an outside node may also refer to a variable or collection.
  const planIds = new Set([...nodeIds, ...[...plan.variables, ...plan.collections].map(({ id }) => id)]);
  for (const node of graph.getAllNodes()) {
    if (nodeIds.has(node.id)) {
      // A child that was put into a transferred node later isn't in the plan, so it blocks the
      // removal.
      if (!node.childIds.every((id) => nodeIds.has(id))) throw new Error('Transferred node has non-owned children');
    } else if (nodeReferences(node).some((id) => planIds.has(id))) {
      throw new Error(`Transferred content is referenced by ${node.id}`);
    }
  }
  for (const { id, valuesByMode } of graph.variables.values()) {
    // Aliases between the plan's own variables don't count, since both ends go.
    if (planIds.has(id)) continue;
    if (Object.values(valuesByMode).some((value) => isAlias(value) && planIds.has(value.aliasId))) {
      throw new Error('Transferred variable has external aliases');
    }
  }
  graph.withBufferedEvents(() => removeTransferred(graph, plan));
}

/** What holds others goes after them. */
export function removeTransferred(
  graph: NodeGraph,
  { nodes, variables, collections }: Pick<TransferPlan, 'nodes' | 'variables' | 'collections'>,
): void {
  for (const { id } of nodes.toReversed()) graph.deleteNode(id);
  for (const { id } of variables) graph.variables.delete(id);
  for (const { id } of collections) {
    graph.variableCollections.delete(id);
    graph.activeMode.delete(id);
  }
}
