import type { SceneGraph } from '#design/scene';
import { computeAllLayouts } from './results/computeLayout';
import { watchBoxes } from './withLayout';

export interface LayoutScheduler {
  /** Lays out what the mutation touched, or what lies below `fallbackId` when that is nothing. */
  runMutationWithLayout<Result>(
    mutation: () => Promise<Result> | Result,
    fallbackId?: string | null,
    afterMutation?: (result: Result) => Promise<void> | void,
  ): Promise<Result>;
}

/** For work that waits for something. An editor may open another document meanwhile. */
export function createLayoutScheduler(currentGraph: () => SceneGraph): LayoutScheduler {
  return {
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
