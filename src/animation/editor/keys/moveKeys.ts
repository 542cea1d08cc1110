import { frameIndexAt, type KeyRef, shiftSelectedKeyframes } from '#animation/document';
import type { Editor } from '../Editor';
import { endKeyDrag } from './endKeyDrag';

/** One step of dragging keys, or copies of them, by `delta` seconds from where they were. The final one makes the drag one undo step. */
export function moveKeys(
  editor: Editor,
  refs: readonly KeyRef[],
  delta: number,
  final: boolean,
  duplicate = false,
): void {
  const { openEdits, document, state } = editor;
  const { view, compositionId } = state;
  if (!refs.length) return;
  const drag = openEdits.keys ?? { view, compositionId };
  if (drag.compositionId !== compositionId) {
    endKeyDrag(editor, false);
    return;
  }
  openEdits.keys = drag;
  const { project, created } = shiftSelectedKeyframes(drag.view, refs, delta, duplicate ? 'duplicate' : 'move');
  const isStep = final && project !== drag.view;
  const isShown = document.edit({
    label: 'Изменение ключевых кадров',
    change: () => project,
    isStep,
    undoTo: drag.view,
    ...(isStep && created.length && { selection: { selectedKeys: created } }),
  });
  if (!final) return;
  // A refused last step must not leave an earlier one behind, which no undo would take back.
  endKeyDrag(editor, !isShown);
  if (!isShown) return;
  if (!isStep && frameIndexAt(delta, view.fps)) editor.screen.notify('Нет свободного места для ключей');
}
