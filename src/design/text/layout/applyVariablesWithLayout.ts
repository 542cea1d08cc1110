import { applyBoundVariables, type BindingScope, type SceneGraph } from '#design/scene';
import { layOutAround } from './createLayoutScheduler';
import { fitChangedTexts } from './measuring/fitChangedTexts';
import { computeLayout } from './results/computeLayout';

/** Gives nodes the values of the variables that they follow, and lays out around those that changed. */
export function applyVariablesWithLayout(graph: SceneGraph, scope?: BindingScope): void {
  for (const id of fitChangedTexts(graph, () => applyBoundVariables(graph, scope))) {
    computeLayout(graph, id);
    layOutAround(graph, id);
  }
}
