/*
 * Collects the ids of nodes that a piece of work creates, changes, moves or deletes, by listening
 * to the graph's events. `captureMutationImpact` listens just as long as one mutation runs, while
 * `trackMutationImpact` leaves the stopping to its caller. `getImpactRootIds` then makes one list
 * out of the sets.
 */
import type { NodeGraph } from './NodeGraph';

/** The nodes that some work touched. */
export interface MutationImpact {
  readonly changedNodeIds: Set<string>;
  readonly previousParentIds: Set<string>;
  readonly currentParentIds: Set<string>;
  readonly createdNodeIds: Set<string>;
  readonly deletedNodeIds: Set<string>;
}

export function createMutationImpact(): MutationImpact {
  return {
    changedNodeIds: new Set(),
    previousParentIds: new Set(),
    currentParentIds: new Set(),
    createdNodeIds: new Set(),
    deletedNodeIds: new Set(),
  };
}

/** Notes what happens from now on, while `isEnabled`. */
export function trackMutationImpact(
  graph: NodeGraph,
  impact: MutationImpact,
  isEnabled: () => boolean = () => true,
): () => void {
  const { changedNodeIds, previousParentIds, currentParentIds, createdNodeIds, deletedNodeIds } = impact;
  const note = (ids: Set<string>, id: string | null) => {
    // Asked at each event, so that a caller can pause the noting without unsubscribing; a null
    // parent is passed over.
    if (id && isEnabled()) ids.add(id);
  };
  return graph.onNodeEvents({
    created: ({ id, parentId }) => {
      note(createdNodeIds, id);
      note(changedNodeIds, id);
      note(currentParentIds, parentId);
    },
    updated: (id) => note(changedNodeIds, id),
    deleted: (id, parentId) => {
      note(previousParentIds, parentId);
      note(deletedNodeIds, id);
      note(changedNodeIds, id);
    },
    reparented: (id, oldParentId, newParentId) => {
      note(changedNodeIds, id);
      note(previousParentIds, oldParentId);
      note(currentParentIds, newParentId);
    },
    reordered: (id, parentId, _index, oldParentId) => {
      note(changedNodeIds, id);
      // A move within one parent has no previous parent to note.
      note(previousParentIds, oldParentId === parentId ? null : oldParentId);
      note(currentParentIds, parentId);
    },
  });
}

/** What else happens while the mutation waits counts too. */
export async function captureMutationImpact<Result>(
  graph: NodeGraph,
  mutation: () => Promise<Result> | Result,
): Promise<{ result: Result; impact: MutationImpact }> {
  const impact = createMutationImpact();
  const stop = trackMutationImpact(graph, impact);
  try {
    // Awaited inside the try, or else listening would stop before an asynchronous mutation is
    // done. It also stops when the mutation throws.
    return { result: await mutation(), impact };
  } finally {
    stop();
  }
}

/** Where layout has to begin anew; some may be gone or lie below others. */
export function getImpactRootIds({ changedNodeIds, previousParentIds, currentParentIds }: MutationImpact): string[] {
  // Created and deleted ids needn't be added, as both are noted as changed too. Moving a from p to
  // q gives a, p, q.
  return [...new Set([...changedNodeIds, ...previousParentIds, ...currentParentIds])];
}
