import { isDeepEqual } from '#basics';
import type { CanvasRenderer } from '#design/render';
import {
  type FieldState,
  type GraphChange,
  recordGraphChange,
  restoreGraphChange,
  type SceneGraph,
  settleBoxes,
  type UndoManager,
} from '#design/scene';
import {
  applyVariablesWithLayout,
  type BoxWatch,
  recordLostTrust,
  textOfKey,
  watchBoxes,
  withLayout,
} from '#design/text';
import type { ComponentSync } from '../components/createComponentSync';
import { fitGroupsAround, groupsToFit } from '../structure/fitGroupsAround';
import { keepFilledSizes } from '../structure/keepFilledSizes';
import { givenSizes, keepGivenSizes } from '../structure/keepGivenSizes';
import { layersToRefresh } from '../variables/layersToRefresh';
import { checkStep } from './checkStep';

/** What the recorder needs of the editor. */
interface RecordedEditor {
  readonly graph: SceneGraph;
  readonly renderer: CanvasRenderer | undefined;
  readonly undo: UndoManager;
  readonly state: { readonly selectedIds: ReadonlySet<string>; readonly editingTextId: string | null };
  readonly componentSync: Pick<ComponentSync, 'flush' | 'syncAround'>;
  setSelectedIds(ids: ReadonlySet<string>): void;
  requestRender(): void;
}

/** Work that is going on and becomes one step of the history. */
export interface OpenStep {
  /** Steps of the commands that `work` calls belong to this one. All that was touched is laid out then, once, as it is at the end of the step. */
  run<Result>(work: () => Result): Result;
  /** Steps that follow each other with the same key become one. Throws, with everything taken back, where the design would be too large. */
  commit(label: string, coalesceKey?: string): void;
  /** Takes everything back. */
  cancel(): void;
}

export interface StepRecorder {
  /** Does `work` as one step, with the steps of all commands that it calls. When it throws, what it did is taken back. */
  recordStep<Result>(label: string, work: () => Result, coalesceKey?: string): Result;
  /** For what goes on for a while, such as a drag. */
  beginStep(): OpenStep;
  /** For what is no part of the history, such as a new page. What goes on meanwhile becomes a step before, which would take it back otherwise. */
  changeWithoutStep<Result>(work: () => Result): Result;
  /**
   * Does what belongs to how the last step left the document but could only happen now, such as the layout with a font that came late. It
   * goes and comes back with that step.
   */
  amendStep(work: () => void): void;
}

interface Restorer {
  /** Puts the document on the one side of a change or the other. */
  restore(side: 'before' | 'after'): void;
  /** Whether neither would change anything. */
  isGone(): boolean;
  /** Absent where it changes no part of the document itself. */
  readonly change?: GraphChange;
}

/**
 * Makes steps of whatever commands do: each notes what changes in the document, and brings exactly that back. The selection comes
 * back where the step had changed it.
 */
export function createStepRecorder(editor: RecordedEditor): StepRecorder {
  /** What each step changed, by how it is done again. Others can join those with a key while they are on top of the history. */
  const changesOf = new WeakMap<() => void, Restorer[]>();
  /** For each open step what happened during it but belongs to the one before, and has to happen once more when it is cancelled. */
  const openSteps = new Set<(() => void)[]>();

  let isRecording = false;

  function asOneStep<Result>(work: () => Result, watch: BoxWatch): Result {
    const wasRecording = isRecording;
    isRecording = true;
    try {
      return withLayout(editor.graph, () => keepFilledSizes(editor.graph, work), watch);
    } finally {
      isRecording = wasRecording;
    }
  }

  function beginStep(): OpenStep {
    editor.undo.settle();
    editor.componentSync.flush();
    settleBoxes(editor.graph);
    const { selectedIds: selectedBefore } = editor.state;
    const finish = recordGraphChange(editor.graph);
    const finishTrust = recordLostTrust(editor.graph);
    const watch = watchBoxes(editor.graph);
    const amendments: (() => void)[] = [];
    openSteps.add(amendments);

    /** It says where everything was. Whatever followed from it now could come out otherwise. */
    function bring(changes: readonly Restorer[], side: 'before' | 'after'): void {
      editor.componentSync.flush();
      editor.graph.applyImportedStateDuring(() => {
        for (const change of changes) change.restore(side);
      });
    }

    function restore(changes: readonly Restorer[], side: 'before' | 'after', selected: ReadonlySet<string>): void {
      bring(changes, side);
      editor.setSelectedIds(new Set([...selected].filter((id) => editor.graph.getNode(id))));
      editor.requestRender();
    }

    /** With what instances take over from their components. */
    function finishWithInstances(): GraphChange {
      watch.stop();
      editor.componentSync.flush();
      openSteps.delete(amendments);
      return finish();
    }

    /** Frames are laid out as their file says until something changes in them. */
    function lostTrust(): Restorer {
      const setLost = finishTrust();
      return { restore: (side) => setLost(side === 'after', editor.graph), isGone: () => true };
    }

    function takeBack(change: GraphChange): void {
      restore([restorer(change), lostTrust()], 'before', selectedBefore);
      amendments.forEach(amendStep);
    }

    return {
      run: (work) => asOneStep(work, watch),
      commit(label, ownKey) {
        watch.layOut();
        const change = finishWithInstances();
        editor.requestRender();
        if (isEmpty(change)) {
          if (change.nodes.length) bring([restorer(change)], 'before');
          return;
        }
        try {
          checkStep(editor.graph, change);
        } catch (failure) {
          takeBack(change);
          throw failure;
        }
        const coalesceKey = keyOfEmptyText(editor, change) ?? ownKey;
        const { selectedIds: selectedAfter } = editor.state;
        const changes = changesToJoin(coalesceKey) ?? [];
        const done = [change, ...keepSizes(change), ...applyModes(change)];
        const fitted = [...done, ...done.flatMap((each) => fitGroups(each))];
        changes.push(...[...fitted, ...syncAgain(fitted)].map(restorer), lostTrust());
        const selects = selectedBefore !== selectedAfter;
        const forward = () => restore(changes, 'after', selects ? selectedAfter : editor.state.selectedIds);
        const inverse = () =>
          restore(changes.toReversed(), 'before', selects ? selectedBefore : editor.state.selectedIds);
        changesOf.set(forward, changes);
        editor.undo.push({
          label,
          forward,
          inverse,
          coalesceKey,
          isGone: () => changes.every((each) => each.isGone()),
          everyChange: (fits) => changes.every(({ change: each }) => !each || fits(each)),
        });
      },
      cancel() {
        takeBack(finishWithInstances());
      },
    };
  }

  function restorer(change: GraphChange): Restorer {
    return {
      change,
      restore: (side) => restoreGraphChange(editor.graph, change, side),
      isGone: () => isGone(editor.graph, change),
    };
  }

  function keepSizes(change: GraphChange): GraphChange[] {
    const sizes = givenSizes(editor.graph, change);
    return sizes.length ? [alsoDone(() => keepGivenSizes(editor.graph, sizes))] : [];
  }

  /** Variables say what they say where a layer lies now, and as it gets its size now. */
  function applyModes(change: GraphChange): GraphChange[] {
    const subtrees = layersToRefresh(editor.graph, change);
    return subtrees.length ? [alsoDone(() => applyVariablesWithLayout(editor.graph, { subtrees }))] : [];
  }

  /**
   * Groups stay as large as what they hold, whatever the step has made of that. Frames that grow with them can lie in other groups: no design has
   * more of them within each other than `rounds`, and sizes that never agree come to an end.
   */
  function fitGroups(change: GraphChange, rounds = 10): GraphChange[] {
    const ids = rounds ? groupsToFit(editor, change) : [];
    if (!ids.length) return [];
    const followed = alsoDone(() => fitGroupsAround(editor, ids));
    return [followed, ...fitGroups(followed, rounds - 1)];
  }

  /** Layout, too, can change components and what lies in instances. All that follows those takes it over, until nothing does. */
  function syncAgain(changes: readonly GraphChange[], rounds = 10): GraphChange[] {
    const layers = changes.flatMap(({ nodes }) => nodes.flatMap(({ record, after }) => (after ? record : [])));
    const followed = alsoDone(() => editor.componentSync.syncAround(layers));
    return followed.nodes.length && rounds ? [followed, ...syncAgain([followed], rounds - 1)] : [];
  }

  /** What follows from the step and belongs to it. */
  function alsoDone(work: () => void): GraphChange {
    const finish = recordGraphChange(editor.graph);
    work();
    editor.componentSync.flush();
    return finish();
  }

  function amendStep(work: () => void): void {
    // An open step notes it by itself.
    if (openSteps.size) {
      for (const amendments of openSteps) amendments.push(work);
      work();
      return;
    }
    const change = restorer(alsoDone(work));
    const [last, next] = [editor.undo.peekUndo(), editor.undo.peekRedo()];
    if (last) changesOf.get(last.forward)?.push(change);
    // What can be done again was done without it.
    const undone: Restorer = { ...change, restore: (side) => change.restore(side === 'after' ? 'before' : 'after') };
    if (next) changesOf.get(next.forward)?.unshift(undone);
  }

  function changesToJoin(coalesceKey: string | undefined): Restorer[] | undefined {
    const top = editor.undo.isBatching ? undefined : editor.undo.peekUndo();
    return top && coalesceKey && top.coalesceKey === coalesceKey ? changesOf.get(top.forward) : undefined;
  }

  return {
    beginStep,
    recordStep(label, work, coalesceKey) {
      if (isRecording) return work();
      const step = beginStep();
      let result: ReturnType<typeof work>;
      try {
        result = step.run(work);
        editor.componentSync.flush();
      } catch (failure) {
        step.cancel();
        throw failure;
      }
      step.commit(label, coalesceKey);
      return result;
    },
    changeWithoutStep(work) {
      editor.undo.settle();
      return work();
    },
    amendStep,
  };
}

/** What happens to a new text before it has letters belongs to making it: without letters nothing of it stays. */
function keyOfEmptyText({ graph, undo, state }: RecordedEditor, { nodes: [first] }: GraphChange): string | undefined {
  const key = undo.peekUndo()?.coalesceKey;
  const id = textOfKey(key);
  const isOfText = id !== undefined && id === state.editingTextId && id === first?.record.id;
  return isOfText && !first.before?.text && graph.getNode(id)?.text === '' ? key : undefined;
}

/** Whether all is as it was, but for notes that somebody wrote the same values once more. */
function isEmpty(change: GraphChange): boolean {
  return (
    change.nodes.every(
      ({ before, after }) => before && after && isDeepEqual(withoutEdits(before), withoutEdits(after)),
    ) && isOfLayers(change)
  );
}

/** Whether the change left all variables as they were. */
function isOfLayers({ variables, collections, activeMode }: GraphChange): boolean {
  const isSame = ({ before, after }: { before: Iterable<unknown>; after: Iterable<unknown> }) =>
    [...before].flat().join() === [...after].flat().join();
  return [variables, collections].every(({ records, order }) => !records.length && isSame(order)) && isSame(activeMode);
}

/** Whether no layer of the change is there, nor anything into which one could come back. */
function isGone({ nodes }: SceneGraph, change: GraphChange): boolean {
  return (
    change.nodes.every(({ record: { id, parentId }, before, after }) => {
      const comesOrGoes = !before || !after;
      return !nodes.has(id) && !(comesOrGoes && parentId !== null && nodes.has(parentId));
    }) && isOfLayers(change)
  );
}

function withoutEdits({ source, ...fields }: FieldState): FieldState {
  return { ...fields, source: typeof source === 'object' ? { ...source, editedFields: null } : source };
}
