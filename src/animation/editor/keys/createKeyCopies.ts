import {
  duplicateSelectedKeyframes,
  frameIndexAt,
  isKeyOnFrame,
  type KeyRef,
  type Layer,
  resolveKeyRefs,
  snapToFrame,
  sortedByTime,
  storableValue,
} from '#animation/document';
import { generateId } from '#basics';
import { translate } from '#platform';
import type { CopiedKey, KeysOfLayer } from '../AnimationEditorState';
import { keysLabel } from '../document/Edit';
import type { Editor } from '../Editor';
import { findEditableLayer } from '../layers/findLayer';
import { copiedKeys } from './copiedKeys';

export function createKeyCopies(editor: Editor) {
  const { store } = editor;

  async function copyKey(ref: KeyRef, isPasteBeside = false): Promise<void> {
    const copied = copiedKeys(editor.state, [ref]);
    if (!copied) return;
    store.setState({ keyClipboard: copied });
    // Without a keyboard nothing else shows where to go on.
    if (editor.state.keyframeMode === 'alight' && !isPasteBeside)
      editor.screen.notify('Ключ скопирован. «Вставить» — в меню проекта.');
    await editor.clipboard.copyKeyText(copied);
  }

  /**
   * Puts copies of keys on their layers: the first at `pasteTime`, the others as far behind it as they were, those beyond the end not at all.
   * They take the place of keys that are there on these frames.
   */
  function pasteKeysOfLayers(copied: readonly KeysOfLayer[], pasteTime: number): void {
    if (editor.state.isReadOnly) return;
    const { fps, duration } = editor.state.view;
    const start = snapToFrame(pasteTime, fps, duration);
    const first = copied.flatMap(({ keys }) => keys).reduce((least, { key }) => Math.min(least, key.time), Infinity);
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
        const time = key.time === first ? start : snapToFrame(start + key.time - first, fps);
        if (time > duration) {
          late++;
          continue;
        }
        const pasted = { ...key, id: generateId(), time, value: storableValue(property, key.value) };
        const others = tracks[property]?.filter((other) => !isKeyOnFrame(other, time, fps)) ?? [];
        tracks[property] = sortedByTime([...others, pasted]);
        selectedKeys.push({ layerId, property, id: pasted.id });
      }
      changed.set(layerId, { ...layer, tracks });
    }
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
    if (losses.length && (isDone || !selectedKeys.length)) editor.screen.notify(losses.join('. '));
  }

  const pasteKeys = (layerId: string, keys: readonly CopiedKey[], pasteTime: number) =>
    pasteKeysOfLayers([{ layerId, keys }], pasteTime);

  function duplicateKey(ref: KeyRef): void {
    const { view, time } = editor.state;
    const [found] = resolveKeyRefs(view, [ref]);
    if (!found) return;
    const { layer, property, key } = found;
    const { keys = [{ property, key }] } = copiedKeys(editor.state, [ref]) ?? {};
    const others = keys.flatMap((copied) => layer.tracks[copied.property] ?? []);
    const taken = new Set(others.map((other) => frameIndexAt(other.time, view.fps)));
    let frame = frameIndexAt(time, view.fps);
    while (taken.has(frame)) frame++;
    if (frame > frameIndexAt(view.duration, view.fps)) editor.screen.notify('После ключа нет свободного кадра');
    else pasteKeys(layer.id, keys, frame / view.fps);
  }

  /** Copies one key to the first free frame from the playhead on, several to the next frames on which all of them have room. */
  function duplicateKeys(refs: readonly KeyRef[]): void {
    const { view } = editor.state;
    if (!refs.length) return;
    if (refs.length === 1) {
      duplicateKey(refs[0]);
      return;
    }
    const { project, created } = duplicateSelectedKeyframes(view, refs, 1 / view.fps, true);
    if (!created.length) editor.screen.notify('Нет свободного места для ключей');
    else editor.document.edit({ label: keysLabel, change: () => project, selection: { selectedKeys: created } });
  }

  return { copyKey, pasteKeys, pasteKeysOfLayers, duplicateKeys };
}
