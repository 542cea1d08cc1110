import {
  type AnimationProject,
  compositionAsProject,
  storeCompositionView,
  validateProjectGraph,
  validateProjectImages,
} from '#animation/document';
import type { Editor } from '../Editor';
import type { EditorState } from '../EditorState';
import type { DocumentOperations } from './DocumentOperations';
import { closeForeignEdits } from './interruptions/closeForeignEdits';
import { endEditorGestures, revertPanelEdits } from './interruptions/endEditorGestures';
import { keptItems, keptSelection } from './keptSelection';
import { openComposition } from './openComposition';
import { createUndo } from './undo/createUndo';

export function createDocument(editor: Editor): DocumentOperations {
  const { store, services, openEdits } = editor;
  const undo = createUndo(editor);

  const isGestureOpen = () => Object.values(openEdits).some((edit) => edit !== null);
  const withView = (view: AnimationProject) =>
    storeCompositionView(editor.state.project, view, editor.state.compositionId);

  function commitDocument(next: AnimationProject, fromSession = false): boolean {
    const { session } = services;
    let accepted = next;
    try {
      if (session && !fromSession) {
        const shared = session.edit(editor.state.project, next);
        // What others did meanwhile would make a drag jump; it is shown when the drag ends.
        if (!isGestureOpen()) accepted = shared;
      }
      validateProjectImages(accepted);
    } catch (failure) {
      editor.screen.notifyFailure(failure);
      return false;
    }
    services.snapshotRef.current = accepted;
    store.setState((state) => showProject(accepted, state));
    return true;
  }

  function commitEdit(view: AnimationProject, recordUndo = true): boolean {
    const before = editor.state.project;
    const next = withView({ ...view, updatedAt: new Date().toISOString() });
    try {
      validateProjectGraph(next);
    } catch (failure) {
      editor.screen.notifyFailure(failure);
      return false;
    }
    if (!commitDocument(next)) return false;
    if (recordUndo) undo.record(before);
    return true;
  }

  return {
    commitEdit,
    updateLayerById(id, change, recordUndo) {
      const { view } = editor.state;
      return commitEdit(
        { ...view, layers: view.layers.map((layer) => (layer.id === id ? change(layer) : layer)) },
        recordUndo,
      );
    },
    commitDocument,
    commitView: (view) => commitDocument(withView(view)),
    pushUndoSnapshot: (view) => undo.record(withView(view)),
    undoEdit: undo.undoEdit,
    redoEdit: undo.redoEdit,
    openComposition: (id, keepSelectionEmpty) => openComposition(editor, id, keepSelectionEmpty),
    endEditorGestures: (restore) => endEditorGestures(editor, restore),
    revertPanelEdits: () => revertPanelEdits(editor),
    isGestureOpen,
    handleEditorPointerDown: (event) => closeForeignEdits(editor, event),
  };
}

/** Compositions that the project no longer has are left, so that their edited one gives way to the main one. */
function showProject(project: AnimationProject, state: EditorState): Partial<EditorState> {
  const ids = new Set([null, ...(project.compositions ?? []).map(({ id }) => id)]);
  const isEditedThere = ids.has(state.compositionId);
  const compositionId = isEditedThere ? state.compositionId : null;
  const view = compositionAsProject(project, compositionId);
  return {
    project,
    view,
    compositionId,
    compositionPath: isEditedThere ? keptItems(state.compositionPath, (id) => ids.has(id)) : [null],
    time: Math.min(state.time, view.duration),
    ...keptSelection(view, state),
  };
}
