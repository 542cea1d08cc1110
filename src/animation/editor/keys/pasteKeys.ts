import { clamp, generateId, type KeyRef, sameKeyTime, snapToFrame, sortedByTime } from '#animation/document';
import { propertyRanges } from '#platform';
import { changeLayer } from '../document/Edit';
import type { Editor } from '../Editor';
import type { CopiedKey } from '../EditorState';
import { findEditableLayer } from '../layers/findLayer';

/**
 * Puts copies of keys on a layer: the first at `pasteTime`, the others as far behind it as they were, those beyond the end not at all.
 * They take the place of keys that are there at these times.
 */
export function pasteKeys(editor: Editor, layerId: string, copied: readonly CopiedKey[], pasteTime: number): void {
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
    label: 'Изменение ключевых кадров',
    change: changeLayer(layerId, (current) => ({ ...current, tracks })),
    selection: { selectedLayerId: layerId, selectedKeys },
  });
  if (isDone) editor.store.setState({ playing: false, time: start });
}
