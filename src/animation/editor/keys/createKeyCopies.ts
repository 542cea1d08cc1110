import {
  clamp,
  duplicateSelectedKeyframes,
  frameIndexAt,
  generateId,
  type KeyRef,
  resolveKeyRefs,
  sameKeyTime,
  snapToFrame,
  sortedByTime,
} from '#animation/document';
import { propertyRanges } from '#platform';
import { changeLayer, keysLabel } from '../document/Edit';
import type { Editor } from '../Editor';
import type { CopiedKey } from '../EditorState';
import { findEditableLayer, findLayer } from '../layers/findLayer';

export function createKeyCopies(editor: Editor) {
  const { store } = editor;

  async function copyKey(ref: KeyRef): Promise<void> {
    const { property } = ref;
    const key = findLayer(editor, ref.layerId)?.tracks[property]?.find(({ id }) => id === ref.id);
    if (!key) return;
    store.setState({ keyClipboard: { property, key } });
    await editor.clipboard.copyKeyText({ property, key });
  }

  /**
   * Puts copies of keys on a layer: the first at `pasteTime`, the others as far behind it as they were, those beyond the end not at all.
   * They take the place of keys that are there at these times.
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
      const pasted = { ...key, id: generateId(), time, value: clamp(key.value, ...propertyRanges[property]) };
      const others = tracks[property]?.filter((other) => Math.abs(other.time - time) > sameKeyTime) ?? [];
      tracks[property] = sortedByTime([...others, pasted]);
      selectedKeys.push({ layerId, property, id: pasted.id });
    }
    const isDone = editor.document.edit({
      label: keysLabel,
      change: changeLayer(layerId, (current) => ({ ...current, tracks })),
      selection: { selectedLayerId: layerId, selectedKeys },
    });
    if (isDone) store.setState({ playing: false, time: start });
  }

  function duplicateKey(ref: KeyRef): void {
    const { view, time } = editor.state;
    const [found] = resolveKeyRefs(view, [ref]);
    if (!found) return;
    const { layer, property, key } = found;
    const taken = new Set(layer.tracks[property]?.map((other) => frameIndexAt(other.time, view.fps)));
    let frame = frameIndexAt(time, view.fps);
    while (taken.has(frame)) frame++;
    if (frame > frameIndexAt(view.duration, view.fps)) editor.screen.notify('После ключа нет свободного кадра');
    else pasteKeys(layer.id, [{ property, key }], frame / view.fps);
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
