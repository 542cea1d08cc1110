import { insertCompositionInstance } from '#animation/document';
import type { Editor } from '../Editor';

/** Puts an instance of the composition on top of the edited one, from the current time on. */
export function insertComposition(editor: Editor, id: string): void {
  const { store, document, screen } = editor;
  const { project, view, compositionId, time } = editor.state;
  try {
    const changed = insertCompositionInstance(project, id, compositionId, time);
    if (!document.commitDocument({ ...changed, updatedAt: new Date().toISOString() })) return;
    document.pushUndoSnapshot(view);
    store.setState((state) => ({
      selectedLayerId: state.view.layers.at(-1)?.id ?? null,
      selectedLayerIds: null,
      selectedKeys: [],
      openSheet: null,
      activePanel: 'timeline',
    }));
  } catch (failure) {
    screen.notifyFailure(failure);
  }
}
