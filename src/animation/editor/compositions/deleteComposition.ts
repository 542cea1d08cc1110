import { type AnimationProject, listAllLayers } from '#animation/document';
import type { Editor } from '../Editor';

/** The compositions that a layer shows somewhere, and which therefore stay. */
export function shownCompositions(project: AnimationProject): ReadonlySet<string | undefined> {
  return new Set(listAllLayers(project).map(({ compositionId }) => compositionId));
}

/** Takes a composition that nothing shows out of the project. Whoever edits it comes to the main one. */
export function deleteComposition({ state, document }: Editor, id: string): void {
  if (shownCompositions(state.project).has(id)) return;
  document.edit({
    label: 'Изменение композиции',
    change: (view) => ({ ...view, compositions: (view.compositions ?? []).filter((each) => each.id !== id) }),
  });
}
