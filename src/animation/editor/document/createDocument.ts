import {
  type AnimationProject,
  compositionAsProject,
  drawnPoints,
  heldInRanges,
  projectSize,
  storeCompositionView,
  timeOfEdit,
  validateDrawnPoints,
  validateProjectGraph,
  validateProjectMedia,
  validateProjectSize,
  withGroupsToEnd,
  withKeysInOrder,
  withoutLeftClips,
  withRoom,
} from '#animation/document';
import { isDeepEqual } from '#basics';
import type { AnimationEditorState } from '../AnimationEditorState';
import { beginSessionAction } from '../collaboration/beginSessionAction';
import { endSessionAction } from '../collaboration/sessionState';
import type { Editor } from '../Editor';
import type { Edit } from './Edit';
import { createInterruptions } from './interruptions/createInterruptions';
import { isOvertaken } from './isOvertaken';
import { keptItems, keptSelection } from './keptSelection';
import { leftComposition } from './leftComposition';
import { changedElsewhere } from './undo/changedElsewhere';
import { choiceIn, createUndo } from './undo/createUndo';
import type { StepEdit } from './undo/UndoStep';

export type EditorDocument = ReturnType<typeof createDocument>;

/** Changes of the project. A refusal shows its message, changes nothing and answers false, so that callers skip what would follow. */
export function createDocument(editor: Editor) {
  const { store, services } = editor;
  const interruptions = createInterruptions(editor);
  const withView = (view: AnimationProject) =>
    storeCompositionView(editor.state.project, view, editor.state.compositionId);

  /** Tells whoever may only look so, when they try to change something. */
  function mayEdit(): boolean {
    const { isReadOnly } = editor.state;
    if (isReadOnly) editor.screen.notify('Этот проект открыт только для просмотра.');
    return !isReadOnly;
  }

  /** The project as the shared session knows it, if there is one. */
  let shared = editor.state.project;

  /**
   * Makes a whole project the edited one. What a user did goes by way of the shared session, if there is one;
   * while a hand still holds it, it only shows.
   */
  function show(
    next: AnimationProject,
    by: 'user' | 'hand' | 'session',
    label?: string,
    selection?: Edit['selection'],
    madeOf = shared,
  ): boolean {
    if (by !== 'session' && !mayEdit()) return false;
    const { session } = services;
    let accepted = next;
    try {
      if (session && by === 'user') {
        const merged = session.edit(madeOf, next, label);
        // What others did meanwhile would make a drag jump; it is shown when the drag ends.
        if (!interruptions.isGestureOpen()) accepted = merged;
      }
      validateProjectMedia(accepted);
    } catch (failure) {
      editor.screen.notifyFailure(failure);
      return false;
    }
    if (by !== 'hand') shared = accepted;
    const left = by === 'session' && leftComposition(editor.state, accepted);
    services.snapshotRef.current = accepted;
    store.setState((state) => showProject(accepted, { ...state, ...selection }));
    if (left) editor.screen.notify(left);
    return true;
  }

  /** Whether an action of the shared session is open for something that is tried out without a key or a pointer that would end it, such as a colour in the system's picker. */
  let isTriedOut = false;

  function beginTrying(): void {
    if (!services.session || services.session.isActionOpen) return;
    beginSessionAction(editor, null);
    isTriedOut = true;
  }

  /** The step that keeps what was tried out ends the action with it. */
  function endTrying(): void {
    if (isTriedOut) endSessionAction(editor);
    isTriedOut = false;
  }

  /** Whether a key that is still held does once more what it has just done. */
  let isRepeated = false;
  /** Whether a pointer was lifted since the last step: the key may mean another layer by now. */
  let isPressedSince = false;

  /** What an edit has left, as its file can have it: a fault of the edit costs nobody their work, and is told. */
  function withOwnKeys(edited: AnimationProject, label: string): AnimationProject {
    const project = withKeysInOrder(edited);
    if (project !== edited) services.tellFault(new Error(`Keys had to be brought in order after “${label}”.`));
    return project;
  }

  /** How many steps were done when somebody noted them, or are left of these. */
  let notedSteps = 0;

  const undo = createUndo(editor, (step, selection) => show(step, 'user', undefined, selection));

  /** Goes a step back or forward, and to where that shows. */
  function goTo(step: () => StepEdit | undefined, label: string, by: 1 | -1): void {
    if (!mayEdit()) return;
    const { project, compositionId } = editor.state;
    const edit = step();
    if (editor.state.project !== project)
      store.setState(({ stepsDone }) => ({ lastStep: { label }, stepsDone: stepsDone + by }));
    notedSteps = Math.min(notedSteps, editor.state.stepsDone);
    const place = edit && changedElsewhere(edit, editor.state, editor.state.compositionId !== compositionId);
    // Whoever turns away from a path that is being drawn has it as a line, a new step after which nothing can be done again.
    if (place !== undefined && !editor.state.penPoints.length) editor.document.openComposition(place, true);
  }

  return {
    ...interruptions,
    mayEdit,

    /**
     * The one way in which users change a project. The project is checked with the change, and whoever may only look changes nothing. What comes to
     * nothing is no step: undo has nothing to take back, and what was undone can still be done again.
     */
    edit({ label, change, selection, isStep = true, undoTo, madeOf }: Edit): boolean {
      const base = services.session && madeOf;
      const { project, view, compositionId } = base ?? editor.state;
      const before = undoTo ? withView(undoTo) : project;
      const choice = choiceIn(editor.state);
      let next: AnimationProject;
      try {
        const lasting = withGroupsToEnd(change(view), undoTo ?? view, before);
        const changed = storeCompositionView(project, { ...lasting, updatedAt: timeOfEdit(view) }, compositionId);
        next = withOwnKeys(heldInRanges(withRoom(withoutLeftClips(changed, project), compositionId)), label);
        validateProjectGraph(next);
        // Projects that became too large before this was checked have a way out.
        if (projectSize(next) >= projectSize(project)) validateProjectSize(next);
        if (drawnPoints(next) > drawnPoints(project)) validateDrawnPoints(next);
        if (base && isOvertaken(project, next, editor.state.project))
          throw new Error('Элемент изменён другим участником.');
      } catch (failure) {
        editor.screen.notifyFailure(failure);
        return false;
      }
      if (!isStep) beginTrying();
      const isForNothing = isStep && isDeepEqual({ ...next, updatedAt: before.updatedAt }, before);
      if (isForNothing) next = before;
      if (!show(next, 'user', label, selection, base?.project)) return false;
      if (isStep) {
        endTrying();
        const isSameStep = isRepeated && !isPressedSince && editor.state.lastStep?.label === label;
        if (isForNothing || isSameStep) return true;
        isPressedSince = false;
        undo.record(before, choice);
        store.setState(({ stepsDone }) => ({ lastStep: { label }, stepsDone: stepsDone + 1, undonePoints: [] }));
      }
      return true;
    },
    /** All that a held key does is one step, as it is in a shared project. What a pointer does while Shift is held is not the key's. */
    notePress(event: KeyboardEvent | PointerEvent): void {
      isRepeated = 'repeat' in event && event.repeat;
      isPressedSince ||= !('repeat' in event);
      services.clock.after(0, () => {
        isRepeated = false;
      });
    },
    /** Shows a view that a drag has changed, without stamp or check. The drag ends with an `edit`. */
    showView: (view: AnimationProject) => show(withView(view), editor.openEdits.canvas ? 'hand' : 'user'),
    /** Shows the project as the others in a shared one have it. */
    takeShared(project: AnimationProject, selection?: Edit['selection']): void {
      show(project, 'session', undefined, selection);
    },
    /** Goes on with what another window or device has made of the project. */
    takeSaved(project: AnimationProject): void {
      interruptions.endEditorGestures();
      const left = editor.state.project;
      if (!show(services.session ? project : withKeysInOrder(project), 'session')) return;
      if (services.session) undo.forget();
      else undo.keepFitting(left);
    },
    undoEdit: () => goTo(undo.undoEdit, 'Отменено', -1),
    redoEdit: () => goTo(undo.redoEdit, 'Возвращено', 1),
    /** Notes which steps are done. The result takes back all that came since. */
    noteSteps() {
      notedSteps = editor.state.stepsDone;
      return () => {
        // One that others have built upon stays, with those before it.
        for (let steps = editor.state.stepsDone; steps > notedSteps && steps === editor.state.stepsDone; steps--)
          editor.document.undoEdit();
      };
    },
    /** Edits another composition, from its start and in full view, with its top layer selected unless the selection shall stay empty. */
    openComposition(id: string | null, keepSelectionEmpty = false): void {
      if (id !== null && !editor.state.project.compositions?.some((composition) => composition.id === id)) return;
      interruptions.endEditorGestures();
      editor.canvas.keepDrawnPath();
      store.setState(({ project, compositionPath, openSheet }) => {
        const view = compositionAsProject(project, id);
        return {
          compositionId: id,
          compositionPath: pathTo(id, compositionPath),
          view,
          time: 0,
          playing: false,
          selectedLayerId: (!keepSelectionEmpty && view.layers.at(-1)?.id) || null,
          selectedLayerIds: null,
          selectedKeys: [],
          selectedPointIndex: null,
          revealLayer: null,
          tool: 'select',
          openSheet: openSheet === 'compositionLibrary' ? null : openSheet,
          activePanel: 'timeline',
          zoom: 1,
          pan: [0, 0],
        };
      });
    },
  };
}

/** Compositions that the project no longer has are left, so that their edited one gives way to the main one. */
function showProject(project: AnimationProject, state: AnimationEditorState): Partial<AnimationEditorState> {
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

/** Where the way already leads through the composition, it ends there again. */
function pathTo(id: string | null, path: readonly (string | null)[]): readonly (string | null)[] {
  if (id === null) return [null];
  const place = path.indexOf(id);
  return place < 0 ? [...path, id] : path.slice(0, place + 1);
}
