/*
 * Copies, pastes and duplicates keys of properties and of effects. Copying goes to the clipboard,
 * and for keys of properties also to `keyClipboard` in the store. Pasting and duplicating first
 * work out the new tracks from the current view and then hand them to `document.edit` as one edit
 * together with the selection of the new keys. The playhead moves only if that edit was accepted,
 * and keys that found no place are reported to the user.
 */
import {
  type AnyKeyRef,
  duplicateSelectedKeyframes,
  frameIndexAt,
  isKeyOnFrame,
  type Keyframe,
  type KeyRef,
  type Layer,
  resolveKeyRefs,
  setEffectKeyframe,
  snapToFrame,
  sortedByTime,
  storableValue,
  withTrackOfKey,
} from '#animation/document';
import { keyNear, meantKeys } from '#animation/timeline';
import { generateId } from '#basics';
import { translate } from '#platform';
import type { CopiedEffectKey, CopiedKey, KeysOfLayer } from '../AnimationEditorState';
import { changeLayer, keysLabel } from '../document/Edit';
import type { Editor } from '../Editor';
import { findEditableLayer } from '../layers/findLayer';
import { withEqualEffects } from '../layers/withEqualEffects';
import { copiedEffectKey, copiedKeys } from './copiedKeys';

export function createKeyCopies(editor: Editor) {
  const { store } = editor;

  async function copyKey(ref: AnyKeyRef, isPasteBeside = false): Promise<void> {
    // Asked first, since `copiedKeys` finds only keys of properties and would give nothing for the
    // key of an effect.
    const effectKey = copiedEffectKey(editor.state, ref);
    if (effectKey) return editor.clipboard.copyPayload({ kind: 'effectKey', ...effectKey });
    const copied = copiedKeys(editor.state, [ref]);
    if (!copied) return;
    // Set before the wait for the clipboard, so the editor has the keys at hand while that is
    // still being written.
    store.setState({ keyClipboard: copied });
    // Without a keyboard nothing else shows where to go on.
    if (editor.state.keyframeMode === 'alight' && !isPasteBeside)
      editor.screen.notify('Ключ скопирован. «Вставить» — в меню проекта.');
    await editor.clipboard.copyPayload({ kind: 'key', ...copied });
  }

  /**
   * Puts copies of keys on their layers: the first at `pasteTime`, the others as far behind it as they were, those beyond the end not at all.
   * They take the place of keys that are there on these frames.
   */
  function pasteKeysOfLayers(copied: readonly KeysOfLayer[], pasteTime: number): void {
    if (editor.state.isReadOnly) return;
    const { fps, duration } = editor.state.view;
    const start = snapToFrame(pasteTime, fps, duration);
    // The earliest key of all layers together, so that the distances between layers are kept, too.
    // Without any keys it is Infinity, which is never used, as the loop below has nothing to
    // place.
    const first = copied.flatMap(({ keys }) => keys).reduce((least, { key }) => Math.min(least, key.time), Infinity);
    // Layers are collected here and changed in a single edit at the end, so that one undo takes
    // back the whole paste.
    const changed = new Map<string, Layer>();
    const selectedKeys: KeyRef[] = [];
    let homeless = 0;
    let late = 0;
    for (const { layerId, keys } of copied) {
      const layer = findEditableLayer(editor, layerId);
      if (!layer) {
        homeless += keys.length;
        continue;
      }
      const tracks = { ...layer.tracks };
      for (const { property, key } of keys) {
        // Keys at 1 s and 1.5 s pasted at 3 s land on 3 s and 3.5 s. The first takes `start` as it
        // is, which was already snapped with the duration in mind. The others are snapped without
        // it, so that those past the end can be told apart and counted.
        const time = key.time === first ? start : snapToFrame(start + key.time - first, fps);
        if (time > duration) {
          late++;
          continue;
        }
        // A copy needs an id of its own, as it may lie on the same track as its original and the
        // selection finds it by that id.
        const pasted = { ...key, id: generateId(), time, value: storableValue(property, key.value) };
        // Reads the track as this loop has left it, so of two pasted keys that fall on the same
        // frame the later one in the list stays.
        const others = tracks[property]?.filter((other) => !isKeyOnFrame(other, time, fps)) ?? [];
        tracks[property] = sortedByTime([...others, pasted]);
        selectedKeys.push({ layerId, property, id: pasted.id });
      }
      changed.set(layerId, { ...layer, tracks });
    }
    // The layer of the last pasted key becomes the selected one. If nothing was pasted it is
    // undefined, and no edit is made.
    const selectedLayerId = selectedKeys.at(-1)?.layerId;
    const isDone =
      selectedLayerId !== undefined &&
      editor.document.edit({
        label: keysLabel,
        change: (view) => ({ ...view, layers: view.layers.map((layer) => changed.get(layer.id) ?? layer) }),
        selection: { selectedLayerId, selectedKeys },
      });
    if (isDone) store.setState({ playing: false, time: start });
    const losses = [
      late && translate('Не вставлены ключи за концом композиции: {v0}', { v0: late }),
      homeless &&
        translate('Не вставлены ключи, слой которых заблокирован или не в этой композиции: {v0}', { v0: homeless }),
    ].filter(Boolean);
    // Losses are told after a paste that worked, or when no key at all found a place. If there
    // were keys but the edit was refused, nothing is said about them here.
    if (losses.length && (isDone || !selectedKeys.length)) editor.screen.notify(losses.join('. '));
  }

  const pasteKeys = (layerId: string, keys: readonly CopiedKey[], pasteTime: number) =>
    pasteKeysOfLayers([{ layerId, keys }], pasteTime);

  /** Puts a copy of an effect's key on the selected layer, at the playhead: on the effect whose key is selected, else on the same or another one of that kind. */
  function pasteEffectKey({ effect: type, effectId, parameter, key }: CopiedEffectKey): void {
    const { view, selectedLayerId, selectedKeys, time } = editor.state;
    const layer = findEditableLayer(editor, selectedLayerId);
    const alike = layer?.effects?.filter((effect) => effect.type === type) ?? [];
    const chosen = selectedKeys.at(-1)?.effectId;
    // The effect whose key is selected wins, then the one the key was copied from, then the first
    // of the same kind on the layer.
    const effect = alike.find(({ id }) => id === chosen) ?? alike.find(({ id }) => id === effectId) ?? alike[0];
    if (!layer || !effect) {
      editor.screen.notify('Выберите слой с тем же эффектом, на который вставить ключ.');
      return;
    }
    const start = snapToFrame(time, view.fps, view.duration);
    // If a key already lies near the playhead, its exact time is taken, so that the copy falls on
    // that key and not right beside it.
    const at = keyNear(effect.tracks[parameter], start, view.fps)?.time ?? start;
    const keyed = setEffectKeyframe(effect, parameter, at, key.value, key.easing, key.bezier ?? null);
    const track = keyed.tracks[parameter];
    // `setEffectKeyframe` gives back the effect and not the key, so the id to select is looked up
    // on the new track at the time just written.
    const ref = { layerId: layer.id, effectId: effect.id, parameter, id: keyNear(track, at, view.fps)?.id ?? key.id };
    const isDone = editor.document.edit({
      label: keysLabel,
      change: (view) =>
        withEqualEffects(editor.state, view, changeLayer(layer.id, (now) => withTrackOfKey(now, ref, track))(view)),
      selection: { selectedKeys: [ref] },
    });
    if (isDone) store.setState({ playing: false, time: start });
  }

  /** Copies keys to other frames, all of them or none. The playhead goes along where `time` says so. */
  function placeCopies(refs: readonly AnyKeyRef[], frames: number, isForward: boolean, time?: number): boolean {
    const { view } = editor.state;
    // The shift is given in frames and turned into seconds here: 12 frames at 24 fps are 0.5 s.
    const { project, created } = duplicateSelectedKeyframes(view, refs, frames / view.fps, isForward);
    if (!created.length) return false;
    // The result was worked out from `view` above, so the change does not look at the view it is
    // handed.
    const change = () => withEqualEffects(editor.state, view, project);
    const selection = { selectedKeys: created };
    if (editor.document.edit({ label: keysLabel, change, selection }) && time !== undefined)
      store.setState({ playing: false, time });
    // False means only that there was no room, which callers report to the user. An edit that was
    // refused still counts as true, so that they don't give the wrong reason.
    return true;
  }

  /** Copies one key to the first free frame from the playhead on, several to the next frames on which all of them have room. */
  function duplicateKeys(refs: readonly AnyKeyRef[]): void {
    const { view, time, keyframeMode } = editor.state;
    const meant = meantKeys(refs, view, keyframeMode);
    const keys = resolveKeyRefs(view, meant);
    if (!keys.length) return;
    // Decided by the refs as they were chosen, not by what `meantKeys` makes of them, so one
    // chosen ref always takes the way below.
    if (refs.length > 1) {
      if (!placeCopies(meant, 1, true)) editor.screen.notify('Нет свободного места для ключей');
      return;
    }
    const frameOf = (key: Pick<Keyframe, 'time'>) => frameIndexAt(key.time, view.fps);
    // Frames taken on any of the tracks concerned, as the copies move together and need a frame
    // that is free on all of them.
    const taken = new Set(keys.flatMap(({ track }) => track.map(frameOf)));
    let frame = frameOf({ time });
    // With the playhead on frame 10 and keys on 10 and 11, the copy goes to 12. If the original is
    // on frame 4, it is moved by 12 - 4 = 8 frames. The frame at the very end of the composition
    // may still be used.
    while (taken.has(frame)) frame++;
    if (frame > frameOf({ time: view.duration })) editor.screen.notify('После ключа нет свободного кадра');
    else placeCopies(meant, frame - frameOf(keys[0].key), false, frame / view.fps);
  }

  return { copyKey, pasteKeys, pasteKeysOfLayers, pasteEffectKey, duplicateKeys };
}
