import type { AnimationProject, Composition, CompositionFrame, Layer } from '../project/AnimationProject';
import { keptCompositions } from './keptCompositions';

/**
 * The ids of the compositions that can change their time with the view, as groups do: whatever shows them, in the view or in another of them,
 * `isInStep` with them. One that also plays elsewhere or otherwise keeps its own time, and so do those that `mayChange` excludes.
 */
export function compositionsInStep(
  view: AnimationProject,
  project: AnimationProject,
  mayChange: (composition: Composition) => boolean,
  isInStep: (instance: Layer) => boolean,
): ReadonlySet<string> {
  const compositions = new Map(project.compositions?.map((composition) => [composition.id, composition]));
  function shownBy(layers: readonly Layer[], found = new Set<string>()): Set<string> {
    for (const { compositionId = '' } of layers) {
      const composition = compositions.get(compositionId);
      if (composition && !found.has(compositionId)) shownBy(composition.layers, found.add(compositionId));
    }
    return found;
  }
  const hosts = framesBeside(view, project);
  const inStep = shownBy(view.layers);
  for (const composition of compositions.values()) if (!mayChange(composition)) inStep.delete(composition.id);
  for (let before = Number.NaN; inStep.size !== before; ) {
    before = inStep.size;
    for (const { id, layers } of hosts) {
      const isStretched = layers === view.layers || inStep.has(id);
      for (const layer of layers)
        if (layer.compositionId && !(isStretched && isInStep(layer))) inStep.delete(layer.compositionId);
    }
  }
  return inStep;
}

/** The view, and all else that shows compositions. Another version of a film may be shown by nothing, and has its times all the same. */
export function framesBeside(view: AnimationProject, project: AnimationProject): readonly FrameWithId[] {
  return [view, project, ...keptCompositions(project, ({ layers }) => layers === view.layers)];
}

type FrameWithId = CompositionFrame & { id: string };
