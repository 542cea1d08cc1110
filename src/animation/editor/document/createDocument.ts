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
import type { Edit } from './Edit';
import { closeForeignEdits } from './interruptions/closeForeignEdits';
import { endEditorGestures, revertPanelEdits } from './interruptions/endEditorGestures';
import { keptItems, keptSelection } from './keptSelection';
import { openComposition } from './openComposition';
import { createUndo } from './undo/createUndo';

export function createDocument(editor: Editor): DocumentOperations {
  const { store, services, openEdits } = editor;
  const isGestureOpen = () => Object.values(openEdits).some((edit) => edit !== null);
  const withView = (view: AnimationProject) =>
    storeCompositionView(editor.state.project, view, editor.state.compositionId);

  /** Tells whoever may only look so, when they try to change something. */
  function mayEdit(): boolean {
    const { isReadOnly } = editor.state;
    if (isReadOnly) editor.screen.notify('Этот проект открыт только для просмотра.');
    return !isReadOnly;
  }

  /** Makes a whole project the edited one. What a user did goes by way of the shared session, if there is one. */
  function show(next: AnimationProject, by: 'user' | 'session', label = '', selection?: Edit['selection']): boolean {
    if (by === 'user' && !mayEdit()) return false;
    const { session } = services;
    let accepted = next;
    try {
      if (session && by === 'user') {
        const shared = session.edit(editor.state.project, next, label);
        // What others did meanwhile would make a drag jump; it is shown when the drag ends.
        if (!isGestureOpen()) accepted = shared;
      }
      validateProjectImages(accepted);
    } catch (failure) {
      editor.screen.notifyFailure(failure);
      return false;
    }
    services.snapshotRef.current = accepted;
    store.setState((state) => showProject(accepted, { ...state, ...selection }));
    return true;
  }

  const undo = createUndo(editor, (step) => show(step, 'user'));

  return {
    edit({ label, change, selection, isStep = true, undoTo }) {
      const { project, view } = editor.state;
      let next: AnimationProject;
      try {
        next = withView({ ...change(view), updatedAt: new Date().toISOString() });
        validateProjectGraph(next);
      } catch (failure) {
        editor.screen.notifyFailure(failure);
        return false;
      }
      if (!show(next, 'user', label, selection)) return false;
      if (isStep) undo.record(undoTo ? withView(undoTo) : project);
      return true;
    },
    showView: (view) => show(withView(view), 'user'),
    takeShared: (project) => void show(project, 'session'),
    undoEdit: () => void (mayEdit() && undo.undoEdit()),
    redoEdit: () => void (mayEdit() && undo.redoEdit()),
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
