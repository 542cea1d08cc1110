/*
 * Switches one property between animated and still: it reads the value at the playhead, builds a
 * changed layer from it and stores that layer in a single edit.
 */
import { type AnimatableProperty, propertyValueAt, setKeyframe, withTrack } from '#animation/document';
import { changeLayer } from '../document/Edit';
import type { Editor } from '../Editor';
import { findEditableLayer } from '../layers/findLayer';
import { currentFrameTime } from '../playback/currentFrameTime';

/** Gives a property its first key, or takes all its keys and keeps the value of this moment. */
export function toggleAnimation(editor: Editor, layerId: string, property: AnimatableProperty): void {
  editor.document.endEditorGestures();
  const layer = findEditableLayer(editor, layerId);
  if (!layer) return;
  editor.store.setState({ playing: false });
  const value = propertyValueAt(layer, property, editor.state.time);
  // A track with keys is emptied and the value becomes the still one; a missing or empty track
  // gets one linear key.
  const changed = layer.tracks[property]?.length
    ? withTrack(layer, property, [], value)
    : setKeyframe(layer, property, currentFrameTime(editor.state), value, 'linear');
  // The change ignores the current layer, so nothing may alter the layer between the lookup and
  // here.
  editor.document.edit({
    label: 'Изменение ключевых кадров',
    change: changeLayer(layerId, () => changed),
    selection: { selectedKeys: [] },
  });
}
