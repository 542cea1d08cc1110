import { createComposition } from '#animation/document';
import type { Editor } from '../Editor';

/** Adds an empty composition like the edited one to the project and edits it. */
export function createAndOpenComposition({ state, document, screen }: Editor, name: string): void {
  try {
    const composition = createComposition(state.view, name);
    const isDone = document.edit({
      label: 'Изменение композиции',
      change: (view) => ({ ...view, compositions: [...(view.compositions ?? []), composition] }),
    });
    if (!isDone) return;
    document.openComposition(composition.id);
    screen.closeSheet();
  } catch (failure) {
    screen.notifyFailure(failure);
  }
}
