import { type AnimationProject, timeOfEdit } from '#animation/document';
import type { Editor } from '../../Editor';
import { boundedUndoPush } from './boundedUndoPush';

/** The steps back and forward: whole projects that share what they have in common. A shared project has the session's instead. */
export function createUndo(editor: Editor, show: (project: AnimationProject) => boolean) {
  const { store, services } = editor;
  const steps: Record<Direction, readonly AnimationProject[]> = { undo: [], redo: [] };
  const showAvailability = () => store.setState({ canUndo: steps.undo.length > 0, canRedo: steps.redo.length > 0 });

  function go(direction: Direction): boolean {
    const { project } = editor.state;
    const step = steps[direction].at(-1);
    if (!step || !show({ ...step, updatedAt: timeOfEdit(project) })) return false;
    const back = direction === 'undo' ? 'redo' : 'undo';
    steps[direction] = steps[direction].slice(0, -1);
    steps[back] = boundedUndoPush(steps[back], project);
    showAvailability();
    return true;
  }

  function goInSession(direction: Direction): void {
    const { session } = services;
    try {
      session?.[direction]();
      if (session) editor.document.takeShared(session.getSnapshot().project);
    } catch (failure) {
      editor.screen.notifyFailure(failure);
    }
  }

  const step = (direction: Direction) => {
    editor.document.endEditorGestures();
    store.setState({ selectedLayerIds: null });
    if (services.session) goInSession(direction);
    // The keys that an undo takes away can't stay selected.
    else if (go(direction) && direction === 'undo') store.setState({ selectedKeys: [] });
  };

  return {
    undoEdit() {
      if (!editor.canvas.takeBackPoint()) step('undo');
    },
    redoEdit: () => step('redo'),
    forget(): void {
      steps.undo = [];
      steps.redo = [];
      showAvailability();
    },
    /** Keeps the project as it was before an edit. */
    record(project: AnimationProject): void {
      if (services.session) return;
      steps.undo = boundedUndoPush(steps.undo, project);
      steps.redo = [];
      showAvailability();
    },
  };
}

type Direction = 'undo' | 'redo';
