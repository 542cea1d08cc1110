import { applyBoundVariables, type BindingScope, type SceneGraph } from '#design/scene';
import { fitChangedTexts } from './measuring/fitChangedTexts';
import { computeLayout } from './results/computeLayout';
import { writeBox } from './results/writeBox';
import { withLayout } from './withLayout';

/** Gives nodes the values of the variables that they follow, and lays out in and around those that changed. */
export function applyVariablesWithLayout(graph: SceneGraph, scope?: BindingScope): void {
  const sizes = new Map(
    [...graph.getAllNodes()]
      .filter(({ boundVariables }) => boundVariables.width || boundVariables.height)
      .map(({ id, width, height }) => [id, { width, height }]),
  );
  withLayout(graph, () => {
    const changed = new Set(fitChangedTexts(graph, () => applyBoundVariables(graph, scope)));
    // What lies in a frame follows its edges.
    for (const node of graph.getNodes(changed)) {
      const before = sizes.get(node.id);
      if (before)
        graph.withLayoutMutations(() => writeBox(graph, node, {}, before, (frameId) => computeLayout(graph, frameId)));
    }
  });
}
