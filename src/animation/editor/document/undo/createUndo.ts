import { type AnimationProject, compositionAsProject, timeOfEdit } from '#animation/document';
import { sameJson } from '#basics';
import type { AnimationEditorState } from '../../AnimationEditorState';
import type { EditorSession } from '../../collaboration/EditorSession';
import type { Editor } from '../../Editor';
import type { JoiningRoom } from '../../EditorRooms';
import { chosenLayers } from '../../layers/chosenLayers';
import { boundedUndoPush } from './boundedUndoPush';
import { asStepEdits, StepEdit, type UndoStep } from './UndoStep';

/** The steps back and forward: whole projects that share what they have in common. A shared project has the session's instead. */
export function createUndo(editor: Editor, show: (project: AnimationProject, chosen?: ChosenLayers) => boolean) {
  const { store, services } = editor;
  const steps: Record<Direction, readonly UndoStep[]> = { undo: [], redo: [] };
  /** What was chosen when the project of a step was left. */
  const choices = new WeakMap<UndoStep, ChosenLayers>();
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

  /** Whether layers come or go with this step, and none is left of the chosen ones. */
  function losesChoice(step: AnimationProject): boolean {
    const { view, compositionId } = editor.state;
    const [before, after] = [view, compositionAsProject(step, compositionId)].map(({ layers }) =>
      layers.map(({ id }) => id),
    );
    return !sameJson(before, after) && !chosenLayers(editor.state).some(({ id }) => after.includes(id));
  }

  function go(direction: Direction): void {
    const { project } = editor.state;
    const step = steps[direction].at(-1);
    if (!step || step instanceof StepEdit) return;
    const chosen = chosenIn(editor.state);
    if (!show({ ...step, updatedAt: timeOfEdit(project) }, losesChoice(step) ? choices.get(step) : undefined)) return;
    choices.set(project, chosen);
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
    /** Keeps the project as it was before an edit, and what was chosen then. */
    record(project: AnimationProject, chosen: ChosenLayers): void {
      if (services.session) return;
      choices.set(project, chosen);
      steps.undo = boundedUndoPush(steps.undo, project);
      steps.redo = [];
      showAvailability();
    },
  };
}

type Direction = 'undo' | 'redo';

type ChosenLayers = Pick<AnimationEditorState, 'selectedLayerId' | 'selectedLayerIds'>;

export function chosenIn({ selectedLayerId, selectedLayerIds }: AnimationEditorState): ChosenLayers {
  return { selectedLayerId, selectedLayerIds };
}
