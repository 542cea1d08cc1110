import { applyBoundVariables, type BindingScope, type SceneGraph } from '#design/scene';
import { layOutAround } from './createLayoutScheduler';
import { fitChangedTexts } from './measuring/fitChangedTexts';
import { computeLayout } from './results/computeLayout';
import { writeBox } from './results/writeBox';

/** Gives nodes the values of the variables that they follow, and lays out in and around those that changed. */
export function applyVariablesWithLayout(graph: SceneGraph, scope?: BindingScope): void {
  const sizes = new Map(
    [...graph.getAllNodes()]
      .filter(({ boundVariables }) => boundVariables.width || boundVariables.height)
      .map(({ id, width, height }) => [id, { width, height }]),
  );
  for (const id of fitChangedTexts(graph, () => applyBoundVariables(graph, scope))) {
    const node = graph.getNode(id);
    const before = sizes.get(id);
    // What lies in a frame follows its edges.
    if (node && before)
      graph.withLayoutMutations(() => writeBox(graph, node, {}, before, (frameId) => computeLayout(graph, frameId)));
    computeLayout(graph, id);
    layOutAround(graph, id);
  }
}
