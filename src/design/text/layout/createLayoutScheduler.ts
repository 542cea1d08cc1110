import { getImpactRootIds, type MutationImpact, type SceneGraph } from '#design/scene';
import { computeAllLayouts, computeLayout } from './results/computeLayout';
import { watchBoxes } from './withLayout';

export interface LayoutScheduler {
  /** Lays out a node with all below it, then the frames around it. */
  runLayoutForNode(id: string): void;
  /** Answers whether anything was left to lay out. */
  runLayoutForImpact(impact: MutationImpact): boolean;
  /** Lays out what the mutation touched, or what lies below `fallbackId` when that is nothing. */
  runMutationWithLayout<Result>(
    mutation: () => Promise<Result> | Result,
    fallbackId?: string | null,
    afterMutation?: (result: Result) => Promise<void> | void,
  ): Promise<Result>;
}

/** For those who change a document outside the steps of the history. An editor may open another one meanwhile. */
export function createLayoutScheduler(currentGraph: () => SceneGraph): LayoutScheduler {
  function runLayoutForNode(id: string): void {
    const graph = currentGraph();
    const node = graph.getNode(id);
    if (!node) return;
    computeAllLayouts(graph, id);
    for (let parent = graph.parentOf(node); parent; parent = graph.parentOf(parent)) computeLayout(graph, parent.id);
  }

  return {
    runLayoutForNode,
    runLayoutForImpact(impact) {
      const touched = currentGraph().getNodes(getImpactRootIds(impact));
      for (const { id } of touched) runLayoutForNode(id);
      return touched.length > 0;
    },
    runMutationWithLayout: async (mutation, fallbackId, afterMutation) => {
      const graph = currentGraph();
      const touched = watchBoxes(graph);
      try {
        const result = await mutation();
        await afterMutation?.(result);
        if (!touched.layOut() && fallbackId) computeAllLayouts(graph, fallbackId);
        return result;
      } finally {
        touched.stop();
      }
    },
  };
}
