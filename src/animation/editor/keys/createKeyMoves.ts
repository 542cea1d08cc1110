import { type AnimationProject, type AnyKeyRef, frameIndexAt, shiftSelectedKeyframes } from '#animation/document';
import { isSessionClosed } from '../collaboration/sessionState';
import { keysLabel } from '../document/Edit';
import type { Editor } from '../Editor';
import { withEqualEffects } from '../layers/withEqualEffects';

/** A drag in the timeline, of keys or of a layer's time. Each step is worked out from `view`, the edited composition as it was before the first one. */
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

  /**
   * One step of a drag. `move` works it out from the edited composition as it was before the first one; the final one makes the drag one
   * undo step. Tells at the end whether anything has moved, unless that was refused.
   */
  function dragStep(
    label: string,
    final: boolean,
    move: (view: AnimationProject) => { project: AnimationProject; created?: readonly AnyKeyRef[] },
  ): boolean | undefined {
    const { view, compositionId } = editor.state;
    const drag = openEdits.keys ?? { view, compositionId };
    if (drag.compositionId !== compositionId) {
      endKeyDrag(false);
      return undefined;
    }
    openEdits.keys = drag;
    const { project, created = [] } = move(drag.view);
    const isStep = final && project !== drag.view;
    const isShown = editor.document.edit({
      label,
      change: () => project,
      isStep,
      undoTo: drag.view,
      ...(isStep && created.length && { selection: { selectedKeys: created } }),
    });
    if (!final) return undefined;
    // A refused last step must not leave an earlier one behind, which no undo would take back.
    endKeyDrag(!isShown);
    return isShown ? isStep : undefined;
  }

  /** One step of dragging keys, or copies of them, by `delta` seconds from where they were. */
  function moveKeys(refs: readonly AnyKeyRef[], delta: number, final: boolean, duplicate = false): void {
    if (!refs.length) return;
    const shift = (view: AnimationProject) => {
      const shifted = shiftSelectedKeyframes(view, refs, delta, duplicate ? 'duplicate' : 'move');
      if (shifted.project === view) return shifted;
      return { ...shifted, project: withEqualEffects(editor.state, view, shifted.project) };
    };
    if (dragStep(keysLabel, final, shift) === false && frameIndexAt(delta, editor.state.view.fps))
      editor.screen.notify('Нет свободного места для ключей');
  }

  return { moveKeys, dragStep, endKeyDrag };
}
