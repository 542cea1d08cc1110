import { captureMutationImpact, getImpactRootIds, type MutationImpact, type SceneGraph } from '#design/scene';
import { computeAllLayouts, computeLayout } from './results/computeLayout';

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

/** Lays out the parts of a document that changed. An editor may open another document meanwhile. */
export function createLayoutScheduler(currentGraph: () => SceneGraph): LayoutScheduler {
  const runLayoutForNode = (id: string) => layOutAround(currentGraph(), id);
  const runLayoutForImpact = (impact: MutationImpact) => {
    const rootIds = outermost(currentGraph(), getImpactRootIds(impact));
    for (const id of rootIds) runLayoutForNode(id);
    return rootIds.length > 0;
  };
  return {
    runLayoutForNode,
    runLayoutForImpact,
    runMutationWithLayout: async (mutation, fallbackId, afterMutation) => {
      const { result, impact } = await captureMutationImpact(currentGraph(), mutation);
      await afterMutation?.(result);
      if (!runLayoutForImpact(impact) && fallbackId) computeAllLayouts(currentGraph(), fallbackId);
      return result;
    },
  };
}

export function layOutAround(graph: SceneGraph, id: string): void {
  const node = graph.getNode(id);
  if (!node) return;
  computeAllLayouts(graph, id);
  for (let parent = graph.parentOf(node); parent; parent = graph.parentOf(parent)) computeLayout(graph, parent.id);
}

function outermost(graph: SceneGraph, ids: readonly string[]): string[] {
  const all = new Set(ids);
  return ids.filter((id) => {
    const node = graph.getNode(id);
    const parent = node && graph.parentOf(node);
    return node && !(parent && graph.closest(parent.id, (each) => all.has(each.id)));
  });
}
