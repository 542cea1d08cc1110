import { type Layer, snapToFrame } from '#animation/document';
import type { EditPhase } from '#animation/timeline';
import { sameJson } from '#platform';
import { changeLayer, keysLabel } from '../document/Edit';
import type { Editor } from '../Editor';
import { findEditableLayer } from '../layers/findLayer';
import { cancelGraphEdit } from './cancelGraphEdit';
import type { GraphEdit } from './GraphEdit';

/**
 * One step of the open edit, worked out from the layer as it was before the first one. The commit makes the edit one undo step.
 * Whatever can't be shown ends it, and everything is as it was before.
 */
export function showGraphEdit(
  editor: Editor,
  edit: GraphEdit,
  phase: EditPhase,
  keyTime: number | undefined,
  change: (layer: Layer) => Layer | undefined,
): void {
  const { openEdits, document, store } = editor;
  const { view } = edit;
  const layer = view.layers.find(({ id }) => id === edit.layerId);
  const isEditable = edit.compositionId === editor.state.compositionId && findEditableLayer(editor, edit.layerId);
  const changed = phase !== 'cancel' && isEditable && layer ? attempt(editor, () => change(layer)) : undefined;
  const isStep = phase === 'commit' && !sameJson(changed, layer);
  const show = () => changeLayer(edit.layerId, (before) => changed ?? before)(view);
  if (!changed || !document.edit({ label: keysLabel, change: show, isStep, undoTo: view })) {
    cancelGraphEdit(editor);
    return;
  }
  if (phase === 'commit') openEdits.graph = null;
  if (keyTime !== undefined) store.setState({ time: snapToFrame(keyTime, view.fps, view.duration) });
}

function attempt<Result>(editor: Editor, work: () => Result): Result | undefined {
  try {
    return work();
  } catch (failure) {
    editor.screen.notifyFailure(failure);
    return undefined;
  }
}
