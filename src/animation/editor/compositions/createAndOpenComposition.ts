import { createComposition } from '#animation/document';
import type { Editor } from '../Editor';

/** Adds an empty composition like the edited one to the project and edits it. */
export function createAndOpenComposition({ state, document, screen }: Editor, name: string): void {
  const { project, view } = state;
  try {
    const composition = createComposition(view, name);
    const compositions = [...(project.compositions ?? []), composition];
    if (!document.commitDocument({ ...project, compositions, updatedAt: new Date().toISOString() })) return;
    document.pushUndoSnapshot(view);
    document.openComposition(composition.id);
    screen.closeSheet();
  } catch (failure) {
    screen.notifyFailure(failure);
  }
}
