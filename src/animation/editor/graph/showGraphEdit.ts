import {
  type AnimationProject,
  compositionAsProject,
  type Layer,
  snapToFrame,
  storeCompositionView,
  validateProjectGraph,
} from '#animation/document';
import type { EditPhase } from '#animation/timeline';
import { sameJson } from '#app';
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
  previewTime: number | undefined,
  change: (layer: Layer, view: AnimationProject) => Layer | undefined,
): void {
  const { openEdits, document, store } = editor;
  const before = compositionAsProject(edit.document, edit.compositionId);
  const layer = before.layers.find(({ id }) => id === edit.layerId);
  const isEditable = edit.compositionId === editor.state.compositionId && findEditableLayer(editor, edit.layerId);
  const changed = attempt(editor, () => {
    const result = phase !== 'cancel' && isEditable && layer && change(layer, before);
    if (!result) return undefined;
    const layers = before.layers.map((other) => (other === layer ? result : other));
    const view = { ...before, layers, updatedAt: new Date().toISOString() };
    const project = storeCompositionView(edit.document, view, edit.compositionId);
    validateProjectGraph(project);
    return document.commitDocument(project) ? result : undefined;
  });
  if (!changed) {
    cancelGraphEdit(editor);
    return;
  }
  if (phase === 'commit') {
    openEdits.graph = null;
    if (!sameJson(changed, layer)) document.pushUndoSnapshot(before);
  }
  const { fps, duration } = editor.state.view;
  if (previewTime !== undefined && Number.isFinite(previewTime))
    store.setState({ time: snapToFrame(previewTime, fps, duration) });
}

function attempt<Result>(editor: Editor, work: () => Result): Result | undefined {
  try {
    return work();
  } catch (failure) {
    editor.screen.notifyFailure(failure);
    return undefined;
  }
}
