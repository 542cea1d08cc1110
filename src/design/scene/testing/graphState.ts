/*
 * Lets tests compare a document before and after an operation, and check that its tree and
 * instance index agree. The check walks down from the root, then holds every node against what the
 * walk reached and what the index says.
 */
import type { SceneGraph } from '../document/SceneGraph';

/** Everything that a document says, copied, for comparing it with what it says later. */
export function graphState(graph: SceneGraph) {
  // The clone keeps later edits out of the snapshot. Instance ids are sorted so that the order in
  // which they were indexed makes no difference.
  return structuredClone({
    nodes: Object.fromEntries(graph.nodes),
    variables: [...graph.variables],
    collections: [...graph.variableCollections],
    activeMode: graph.activeMode,
    instances: Object.fromEntries([...graph.instanceIndex].map(([componentId, ids]) => [componentId, [...ids].sort()])),
  });
}

/** What is wrong with the document's tree and indexes; nothing should be. */
export function graphFaults(graph: SceneGraph): string[] {
  const faults: string[] = [];
  const reached = new Set<string>();
  const visit = (id: string) => {
    if (reached.has(id)) faults.push(`${id} has two places`);
    reached.add(id);
    for (const child of graph.getChildren(id)) {
      if (child.parentId !== id) faults.push(`${child.id} doesn't name its parent ${id}`);
      visit(child.id);
    }
    if (graph.getChildren(id).length !== graph.getNode(id)?.childIds.length) faults.push(`${id} lists a missing child`);
  };
  visit(graph.rootId);
  const indexed = new Map(
    [...graph.instanceIndex].flatMap(([componentId, ids]) => [...ids].map((id) => [id, componentId])),
  );
  for (const { id, type, componentId } of graph.getAllNodes()) {
    if (!reached.has(id)) faults.push(`${id} is out of reach`);
    // Only an instance with a component belongs in the index; other layers may have a
    // `componentId` too.
    if ((type === 'INSTANCE' && componentId ? componentId : undefined) !== indexed.get(id))
      faults.push(`${id} is wrongly indexed`);
    // What remains after the loop are ids without a node.
    indexed.delete(id);
  }
  return [...faults, ...[...indexed.keys()].map((id) => `${id} is indexed and missing`)];
}
