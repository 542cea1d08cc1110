import { type AnimationProject, timeOfEdit } from '#animation/document';
import type { EditorSession } from '../../collaboration/EditorSession';
import type { Editor } from '../../Editor';
import type { JoiningRoom } from '../../EditorRooms';
import { boundedUndoPush } from './boundedUndoPush';
import { asStepEdits, StepEdit, type UndoStep } from './UndoStep';

/** The steps back and forward: whole projects that share what they have in common. A shared project has the session's instead. */
export function createUndo(editor: Editor, show: (project: AnimationProject) => boolean) {
  const { store, services } = editor;
  const steps: Record<Direction, readonly UndoStep[]> = { undo: [], redo: [] };
  /** Loaded once others have changed the project. */
  let joining: JoiningRoom | undefined;

  function showAvailability(): void {
    steps.undo = withNextStep(steps.undo);
    steps.redo = withNextStep(steps.redo);
    store.setState({ canUndo: steps.undo.length > 0, canRedo: steps.redo.length > 0 });
  }

  /** The same stack with a project on top. A step that no longer fits what others have made ends it. */
  function withNextStep(stack: readonly UndoStep[]): readonly UndoStep[] {
    const next = stack.at(-1);
    if (!(next instanceof StepEdit)) return stack;
    const project = joining?.stepOnTop(next.from, next.to, editor.state.project);
    return project ? stack.with(-1, project) : [];
  }

  function go(direction: Direction): void {
    const { project } = editor.state;
    const step = steps[direction].at(-1);
    if (!step || step instanceof StepEdit || !show({ ...step, updatedAt: timeOfEdit(project) })) return;
    const back = direction === 'undo' ? 'redo' : 'undo';
    steps[direction] = steps[direction].slice(0, -1);
    steps[back] = boundedUndoPush(steps[back], project);
    showAvailability();
  }

  function goInSession(session: EditorSession, direction: Direction): void {
    try {
      session[direction]();
      editor.document.takeShared(session.getSnapshot().project);
    } catch (failure) {
      editor.screen.notifyFailure(failure);
    }
  }

  /** What the step has changed, without what others have made of a shared project and the editor didn't show yet. */
  function step(direction: Direction): StepEdit {
    editor.document.endEditorGestures();
    const { session } = services;
    const current = () => (session ? session.getSnapshot().project : editor.state.project);
    const from = current();
    if (session) goInSession(session, direction);
    else go(direction);
    return new StepEdit(from, current());
  }

  return {
    /** The points of a path that is being drawn are steps among the others. */
    undoEdit(): StepEdit | undefined {
      const { project } = editor.state;
      const edit = editor.canvas.isPointLast() ? undefined : step('undo');
      if (editor.state.project === project) editor.canvas.takeBackPoint();
      return edit;
    },
    redoEdit: () => (editor.canvas.bringBackPoint() ? undefined : step('redo')),
    forget(): void {
      steps.undo = [];
      steps.redo = [];
      showAvailability();
    },
    /** Others have changed the project, which was `left` before. Steps stay as far as they touch nothing of that. */
    async keepFitting(left: AnimationProject): Promise<void> {
      if (!steps.undo.length && !steps.redo.length) return;
      steps.undo = asStepEdits(steps.undo, left);
      steps.redo = asStepEdits(steps.redo, left);
      if (!joining) {
        store.setState({ canUndo: false, canRedo: false });
        joining = await services.rooms.joining().catch(() => undefined);
      }
      if (!services.session) showAvailability();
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
