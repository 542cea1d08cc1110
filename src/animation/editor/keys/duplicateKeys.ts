/*
 * Copies keys to free frames and selects the copies of several in the same edit. A single key goes
 * through `pasteKeys`, several are shifted together, and a notice appears where there is no room.
 */
import { duplicateSelectedKeyframes, frameIndexAt, type KeyRef, resolveKeyRefs } from '#animation/document';
import type { Editor } from '../Editor';
import { pasteKeys } from './pasteKeys';

/** Copies one key to the first free frame from the playhead on, several to the next frames on which all of them have room. */
export function duplicateKeys(editor: Editor, refs: readonly KeyRef[]): void {
  const { view } = editor.state;
  if (!refs.length) return;
  if (refs.length === 1) {
    duplicateKey(editor, refs[0]);
    return;
  }
  // The search begins one frame after the keys themselves, not at the playhead.
  const { project, created } = duplicateSelectedKeyframes(view, refs, 1 / view.fps, true);
  if (!created.length) editor.screen.notify('Нет свободного места для ключей');
  else
    editor.document.edit({
      label: 'Изменение ключевых кадров',
      change: () => project,
      selection: { selectedKeys: created },
    });
}

function duplicateKey(editor: Editor, ref: KeyRef): void {
  const { view, time } = editor.state;
  const [found] = resolveKeyRefs(view, [ref]);
  if (!found) return;
  const { layer, property, key } = found;
  const taken = new Set(layer.tracks[property]?.map((other) => frameIndexAt(other.time, view.fps)));
  let frame = frameIndexAt(time, view.fps);
  // With keys on frames 0 and 30 and the playhead on 30, this stops at 31. The composition's last
  // frame still counts as free: 90 for 3 s at 30 fps.
  while (taken.has(frame)) frame++;
  if (frame > frameIndexAt(view.duration, view.fps)) editor.screen.notify('После ключа нет свободного кадра');
  else pasteKeys(editor, layer.id, [{ property, key }], frame / view.fps);
}
