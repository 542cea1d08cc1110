/*
 * Makes room and builds the composition before editing, so that a failure there leaves the project
 * unchanged and ends in a notice.
 */
import { createComposition, withRoom } from '#animation/document';
import type { Editor } from '../Editor';

/** Adds an empty composition like the edited one to the project and edits it. */
export function createAndOpenComposition({ state, document, screen }: Editor, name: string): void {
  try {
    const { compositions = [] } = withRoom(state.project, state.compositionId);
    const composition = createComposition({ ...state.view, compositions }, name);
    const isDone = document.edit({
      label: 'Изменение композиции',
      change: (view) => ({ ...view, compositions: [...compositions, composition] }),
    });
    if (!isDone) return;
    // Has to follow the edit, which is what puts the composition into the project.
    document.openComposition(composition.id);
    screen.closeSheet();
  } catch (failure) {
    screen.notifyFailure(failure);
  }
}
