import { type KeyRef, shiftSelectedKeyframes } from '#animation/document';
import type { Editor } from '../Editor';
import { endKeyDrags } from './endKeyDrags';

/** One step of dragging keys, or copies of them, by `delta` seconds from where they were. The final one makes the drag one undo step. */
export function moveKeysBatch(
  editor: Editor,
  refs: readonly KeyRef[],
  delta: number,
  final: boolean,
  duplicate = false,
): void {
  const { openEdits, document, state } = editor;
  const { view, compositionId, isReadOnly } = state;
  if (isReadOnly || !Number.isFinite(delta) || !refs.length) return;
  const drag = openEdits.keyBatch ?? { view, compositionId };
  if (drag.compositionId !== compositionId) {
    endKeyDrags(editor, false);
    return;
  }
  openEdits.keyBatch = drag;
  const { project, created } = shiftSelectedKeyframes(drag.view, refs, delta, duplicate ? 'duplicate' : 'move');
  const isShown = document.commitEdit(project, false);
  if (!final) return;
  // A refused last step must not leave an earlier one behind, which no undo would take back.
  endKeyDrags(editor, !isShown);
  if (!isShown) return;
  if (project !== drag.view) document.pushUndoSnapshot(drag.view);
  if (created.length) editor.store.setState({ selectedKeys: created });
  else if (duplicate && delta) editor.screen.notify('Нет свободного места для ключей');
}
