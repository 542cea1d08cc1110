/*
 * Changes time, value or easing of one key while a field or handle is being dragged. The first
 * step stores the view in `openEdits.keyEdit`, and later steps start from that view again, so they
 * don't add up. The final step closes the drag through `endKeyDrags` and then records the stored
 * view for undo.
 */
import {
  type Keyframe,
  type KeyRef,
  resolveKeyRefs,
  sameKeyTime,
  snapToFrame,
  sortedByTime,
} from '#animation/document';
import { clamp } from '#animation/timeline';
import { propertyRanges, sameJson } from '#app';
import type { Editor } from '../Editor';
import { endKeyDrags } from './endKeyDrags';
import type { KeyChanges } from './KeyOperations';

/** One step of changing a key, worked out from the key as it was before the first one. The final step makes them one undo step. */
export function editSelectedKey(
  editor: Editor,
  changes: KeyChanges,
  final = true,
  ref: KeyRef | undefined = editor.state.selectedKeys.at(-1),
): void {
  const { openEdits, document, state } = editor;
  const { view, compositionId, isReadOnly } = state;
  const drag = openEdits.keyEdit ?? { view, compositionId };
  // The stored view belongs to another composition, so it must not be put back into this one.
  if (drag.compositionId !== compositionId) {
    endKeyDrags(editor, false);
    return;
  }
  const [found] = ref && !isReadOnly ? resolveKeyRefs(drag.view, [ref]) : [];
  // A number that isn't finite skips a step in between, but on the final step it takes the whole
  // drag back.
  if (!found || [changes.value, changes.time].some((number) => number !== undefined && !Number.isFinite(number))) {
    if (final) endKeyDrags(editor);
    return;
  }

  const { layer, property, key } = found;
  const changed = changedKey(key, changes);
  changed.value = clamp(changed.value, ...propertyRanges[property]);
  const others = layer.tracks[property]?.filter((other) => other !== key) ?? [];
  if (changes.time !== undefined) {
    changed.time = snapToFrame(changes.time, view.fps, view.duration);
    // While dragging, an occupied frame is passed over and the last accepted step stays on screen.
    // Ending on one restores the key.
    if (others.some(({ time }) => Math.abs(time - changed.time) < sameKeyTime)) {
      if (!final) return;
      endKeyDrags(editor);
      editor.screen.notify('Нет свободного места для ключей');
      return;
    }
  }
  const tracks = { ...layer.tracks, [property]: sortedByTime([...others, changed]) };
  const layers = drag.view.layers.map((other) => (other === layer ? { ...layer, tracks } : other));
  editor.store.setState({ playing: false });
  openEdits.keyEdit = drag;
  const isShown = document.commitEdit({ ...drag.view, layers }, false);
  if (!final) return;
  endKeyDrags(editor, !isShown);
  // Dragging away and back again changes nothing in the end and leaves no undo step.
  if (isShown && !sameJson(changed, key)) document.pushUndoSnapshot(drag.view);
}

/** A new easing ends the key's own curve, unless it brings one. */
function changedKey(key: Keyframe, { time, value, easing, bezier }: KeyChanges): Keyframe {
  const { bezier: old, ...plain } = key;
  // A given curve wins, a new easing alone drops the old curve, and a change of only time or value
  // keeps it.
  const curve = bezier ?? (easing === undefined && bezier === undefined ? old : null);
  return {
    ...plain,
    time: time ?? key.time,
    value: value ?? key.value,
    easing: easing ?? key.easing,
    ...(curve && { bezier: curve }),
  };
}
