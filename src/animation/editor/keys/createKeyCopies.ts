import {
  type AnimatableProperty,
  duplicateSelectedKeyframes,
  frameIndexAt,
  isKeyOnFrame,
  type Keyframe,
  type KeyRef,
  type Layer,
  resolveKeyRefs,
  snapToFrame,
  sortedByTime,
  storableValue,
} from '#animation/document';
import { pairedKeys } from '#animation/timeline';
import { generateId } from '#basics';
import { translate } from '#platform';
import type { CopiedKey } from '../AnimationEditorState';
import { changeLayer, keysLabel } from '../document/Edit';
import type { Editor } from '../Editor';
import { findEditableLayer, findLayer } from '../layers/findLayer';

export function createKeyCopies(editor: Editor) {
  const { store } = editor;

  /** A key with those that are copied along: where a tool keys X and Y together, they stay together. */
  function keysOf(layer: Layer, property: AnimatableProperty, key: Keyframe): CopiedKey[] {
    const { keyframeMode, view } = editor.state;
    return keyframeMode === 'alight' ? pairedKeys(layer, property, key.time, view.fps) : [{ property, key }];
  }

  async function copyKey(ref: KeyRef, isPasteBeside = false): Promise<void> {
    const { property } = ref;
    const layer = findLayer(editor, ref.layerId);
    const key = layer?.tracks[property]?.find(({ id }) => id === ref.id);
    if (!layer || !key) return;
    const keys = keysOf(layer, property, key);
    const copied = { property, key, ...(keys.length > 1 && { keys }) };
    store.setState({ keyClipboard: copied });
    // Without a keyboard nothing else shows where to go on.
    if (editor.state.keyframeMode === 'alight' && !isPasteBeside)
      editor.screen.notify('Ключ скопирован. «Вставить» — в меню проекта.');
    await editor.clipboard.copyKeyText(copied);
  }

  /**
   * Puts copies of keys on a layer: the first at `pasteTime`, the others as far behind it as they were, those beyond the end not at all.
   * They take the place of keys that are there on these frames.
   */
  function pasteKeys(layerId: string, copied: readonly CopiedKey[], pasteTime: number): void {
    const layer = findEditableLayer(editor, layerId);
    if (!layer) return;
    const { fps, duration } = editor.state.view;
    const start = snapToFrame(pasteTime, fps, duration);
    const first = Math.min(...copied.map(({ key }) => key.time));
    const tracks = { ...layer.tracks };
    const selectedKeys: KeyRef[] = [];
    for (const { property, key } of copied) {
      const time = key.time === first ? start : snapToFrame(start + key.time - first, fps);
      if (time > duration) continue;
      const pasted = { ...key, id: generateId(), time, value: storableValue(property, key.value) };
      const others = tracks[property]?.filter((other) => !isKeyOnFrame(other, time, fps)) ?? [];
      tracks[property] = sortedByTime([...others, pasted]);
      selectedKeys.push({ layerId, property, id: pasted.id });
    }
    const isDone = editor.document.edit({
      label: keysLabel,
      change: changeLayer(layerId, (current) => ({ ...current, tracks })),
      selection: { selectedLayerId: layerId, selectedKeys },
    });
    if (!isDone) return;
    store.setState({ playing: false, time: start });
    const lost = copied.length - selectedKeys.length;
    if (lost) editor.screen.notify(translate('Не вставлены ключи за концом композиции: {v0}', { v0: lost }));
  }

  function duplicateKey(ref: KeyRef): void {
    const { view, time } = editor.state;
    const [found] = resolveKeyRefs(view, [ref]);
    if (!found) return;
    const { layer, property, key } = found;
    const keys = keysOf(layer, property, key);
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

  return { copyKey, pasteKeys, duplicateKeys };
}
