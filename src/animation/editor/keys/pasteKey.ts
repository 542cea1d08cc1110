import {
  type AnimatableProperty,
  generateId,
  type Keyframe,
  sameKeyTime,
  snapToFrame,
  sortedByTime,
} from '#animation/document';
import { clamp } from '#animation/timeline';
import { propertyRanges } from '#app';
import type { Editor } from '../Editor';
import { findEditableLayer } from '../layers/findLayer';

/** Puts a copy of the key on a track, which may be another property's, in place of the key that is there at that time. */
export function pasteKey(
  editor: Editor,
  layerId: string,
  property: AnimatableProperty,
  key: Keyframe,
  pasteTime: number,
): void {
  const layer = findEditableLayer(editor, layerId);
  if (!layer) return;
  const { fps, duration } = editor.state.view;
  const time = snapToFrame(pasteTime, fps, duration);
  const pasted = { ...key, id: generateId(), time, value: clamp(key.value, ...propertyRanges[property]) };
  const others = layer.tracks[property]?.filter((other) => Math.abs(other.time - time) > sameKeyTime) ?? [];
  const tracks = { ...layer.tracks, [property]: sortedByTime([...others, pasted]) };
  if (!editor.document.updateLayerById(layerId, (current) => ({ ...current, tracks }))) return;
  const ref = { layerId, property, id: pasted.id };
  editor.store.setState({ playing: false, time, selectedLayerId: layerId, selectedKeys: [ref] });
}
