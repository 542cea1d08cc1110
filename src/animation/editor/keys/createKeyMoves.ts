import { type AnimationProject, frameIndexAt, type KeyRef, shiftSelectedKeyframes } from '#animation/document';
import { isSessionClosed } from '../collaboration/sessionState';
import { keysLabel } from '../document/Edit';
import type { Editor } from '../Editor';

/** A drag of keys. Each step is worked out from `view`, the edited composition as it was before the first one. */
export interface KeyDrag {
  view: AnimationProject;
  compositionId: string | null;
}

export function createKeyMoves(editor: Editor) {
  const { openEdits } = editor;

  /** Ends the open drag of keys, by default with all keys back where they were. */
  function endKeyDrag(restore = true): void {
    const drag = openEdits.keys;
    openEdits.keys = null;
    if (drag && restore && drag.compositionId === editor.state.compositionId && !isSessionClosed(editor))
      editor.document.edit({ label: keysLabel, change: () => drag.view, isStep: false });
  }

  /** One step of dragging keys, or copies of them, by `delta` seconds from where they were. The final one makes the drag one undo step. */
  function moveKeys(refs: readonly KeyRef[], delta: number, final: boolean, duplicate = false): void {
    const { view, compositionId } = editor.state;
    if (!refs.length) return;
    const drag = openEdits.keys ?? { view, compositionId };
    if (drag.compositionId !== compositionId) {
      endKeyDrag(false);
      return;
    }
    openEdits.keys = drag;
    const { project, created } = shiftSelectedKeyframes(drag.view, refs, delta, duplicate ? 'duplicate' : 'move');
    const isStep = final && project !== drag.view;
    const isShown = editor.document.edit({
      label: keysLabel,
      change: () => project,
      isStep,
      undoTo: drag.view,
      ...(isStep && created.length && { selection: { selectedKeys: created } }),
    });
    if (!final) return;
    // A refused last step must not leave an earlier one behind, which no undo would take back.
    endKeyDrag(!isShown);
    if (!isShown) return;
    if (!isStep && frameIndexAt(delta, view.fps)) editor.screen.notify('Нет свободного места для ключей');
  }

  return { moveKeys, endKeyDrag };
}
