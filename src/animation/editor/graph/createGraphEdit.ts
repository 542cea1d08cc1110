import {
  type AnimatableProperty,
  type AnimationProject,
  type Layer,
  snapToFrame,
  sortedByTime,
  type Track,
} from '#animation/document';
import type { EditPhase } from '#animation/timeline';
import { sameJson } from '#basics';
import { fire } from '#platform';
import { changeLayer, keysLabel } from '../document/Edit';
import type { Editor } from '../Editor';
import { findEditableLayer } from '../layers/findLayer';
import { withEqualEffects } from '../layers/withEqualEffects';

/** An open edit of one track in a graph. Each step is worked out from `view`, the edited composition as it was when it began. */
export type GraphEdit = GraphTarget & {
  view: AnimationProject;
  compositionId: string | null;
  /** Seconds; where the playhead was. */
  time: number;
};

type GraphTarget = { layerId: string } & (
  | { kind: 'property'; property: AnimatableProperty }
  | { kind: 'effect'; effectId: string; parameter: string }
);

/** What the edits of all tracks have in common. */
export function createGraphEdit(editor: Editor) {
  const { store, openEdits } = editor;

  /** Opens an edit and gives the keys to work from; nothing while other keys are being moved. */
  function openGraphEdit(target: GraphTarget, track: Track = []): Track | undefined {
    if (openEdits.graph || openEdits.keys) return undefined;
    editor.document.revertPanelEdits();
    const { view, compositionId, time } = editor.state;
    store.setState({ playing: false });
    openEdits.graph = { ...target, view, compositionId, time };
    return sortedByTime(track);
  }

  /**
   * One step of the open edit, worked out from the layer as it was before the first one. The commit makes the edit one undo step.
   * Whatever can't be shown ends it, and everything is as it was before.
   */
  function showGraphEdit(
    edit: GraphEdit,
    phase: EditPhase,
    keyTime: number | undefined,
    change: (layer: Layer) => Layer | undefined,
  ): void {
    const { view } = edit;
    const layer = view.layers.find(({ id }) => id === edit.layerId);
    const isEditable = edit.compositionId === editor.state.compositionId && findEditableLayer(editor, edit.layerId);
    const changed = phase !== 'cancel' && isEditable && layer ? attempt(() => change(layer)) : undefined;
    const isStep = phase === 'commit' && !sameJson(changed, layer);
    const show = () =>
      withEqualEffects(editor.state, view, changeLayer(edit.layerId, (before) => changed ?? before)(view));
    if (!changed || !editor.document.edit({ label: keysLabel, change: show, isStep, undoTo: view })) {
      cancelGraphEdit();
      return;
    }
    if (phase === 'commit') openEdits.graph = null;
    if (keyTime !== undefined) store.setState({ time: snapToFrame(keyTime, view.fps, view.duration) });
  }

  /** Ends the open edit in a graph with the composition and the time as they were before it. */
  function cancelGraphEdit(): void {
    const edit = openEdits.graph;
    if (!edit) return;
    openEdits.graph = null;
    if (edit.compositionId === editor.state.compositionId) {
      editor.document.showView(edit.view);
      store.setState({ time: edit.time });
    }
    fire(editor.services.events, 'brindlarc-graph-cancel');
  }

  function attempt<Result>(work: () => Result): Result | undefined {
    try {
      return work();
    } catch (failure) {
      editor.screen.notifyFailure(failure);
      return undefined;
    }
  }

  return { openGraphEdit, showGraphEdit, cancelGraphEdit };
}
