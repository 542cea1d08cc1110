import { type AnimationProject, compositionAsProject, timeOfEdit } from '#animation/document';
import { sameJson } from '#basics';
import type { AnimationEditorState } from '../../AnimationEditorState';
import type { EditorSession } from '../../collaboration/EditorSession';
import type { Editor } from '../../Editor';
import type { JoiningRoom } from '../../EditorRooms';
import type { Selection } from '../Edit';
import { keptSelection } from '../keptSelection';
import { boundedUndoPush } from './boundedUndoPush';
import { asStepEdits, StepEdit, type UndoStep } from './UndoStep';

/** The steps back and forward: whole projects that share what they have in common. A shared project has the session's instead. */
export function createUndo(editor: Editor, show: (project: AnimationProject, selection?: Selection) => boolean) {
  const { store, services } = editor;
  const steps: Record<Direction, readonly UndoStep[]> = { undo: [], redo: [] };
  /** What was chosen when the project of a step was left. */
  const choices = new WeakMap<UndoStep, Choice>();
  /** What was chosen around the latest steps of a shared project. */
  let sharedChoices: readonly Choice[] = [];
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

  /** What was chosen when this step was left, if some of that comes back with it, or nothing is left of what is chosen now. */
  function choiceWith(step: AnimationProject): Selection | undefined {
    const { state } = editor;
    const then = choices.get(step);
    if (then?.compositionId !== state.compositionId) return undefined;
    const next = compositionAsProject(step, state.compositionId);
    const left = keptSelection(next, state);
    const isLost =
      (state.selectedLayerId && !left.selectedLayerId) || (state.selectedKeys.length && !left.selectedKeys.length);
    return isLost || isBack(then.selection, state.view, next) ? then.selection : undefined;
  }

  function go(direction: Direction): void {
    const { project } = editor.state;
    const step = steps[direction].at(-1);
    if (!step || step instanceof StepEdit) return;
    const choice = choiceIn(editor.state);
    if (!show({ ...step, updatedAt: timeOfEdit(project) }, choiceWith(step))) return;
    choices.set(project, choice);
    const back = direction === 'undo' ? 'redo' : 'undo';
    steps[direction] = steps[direction].slice(0, -1);
    steps[back] = boundedUndoPush(steps[back], project);
    showAvailability();
  }

  function noteShared(choice: Choice): void {
    sharedChoices = [...sharedChoices.slice(-79), choice];
  }

  function goInSession(session: EditorSession, direction: Direction): void {
    const choice = choiceIn(editor.state);
    const { view } = editor.state;
    try {
      session[direction]();
      const { project } = session.getSnapshot();
      const next = compositionAsProject(project, choice.compositionId);
      const then = sharedChoices.findLast(
        ({ compositionId, selection }) =>
          compositionId === choice.compositionId && isWhole(selection, next) && isBack(selection, view, next),
      );
      editor.document.takeShared(project, then?.selection);
      noteShared(choice);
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
    /** Keeps the project as it was before an edit, and what was chosen then. */
    record(project: AnimationProject, choice: Choice): void {
      if (services.session) {
        noteShared(choice);
        return;
      }
      choices.set(project, choice);
      steps.undo = boundedUndoPush(steps.undo, project);
      steps.redo = [];
      showAvailability();
    },
  };
}

type Direction = 'undo' | 'redo';

type Choice = ReturnType<typeof choiceIn>;

function isWhole(selection: Selection, view: AnimationProject): boolean {
  return sameJson(keptSelection(view, selection), selection);
}

/** Whether some of what was chosen comes back when one view becomes the other. A point has no name, only its place among the others. */
function isBack(selection: Selection, view: AnimationProject, next: AnimationProject): boolean {
  const [points, pointsNow] = [next, view].map(
    ({ layers }) => layers.find(({ id }) => id === selection.selectedLayerId)?.points.length,
  );
  return !isWhole(selection, view) || points !== pointsNow;
}

export function choiceIn(state: AnimationEditorState) {
  const { compositionId, selectedLayerId, selectedLayerIds, selectedKeys, selectedPointIndex } = state;
  const selection: Selection = { selectedLayerId, selectedLayerIds, selectedKeys, selectedPointIndex };
  return { compositionId, selection };
}
