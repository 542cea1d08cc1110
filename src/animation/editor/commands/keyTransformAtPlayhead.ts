import { type AnimatableProperty, layerPoseAt, setPropertyValue } from '#animation/document';
import { changeLayer, keysLabel } from '../document/Edit';
import type { Editor } from '../Editor';
import { findEditableLayer } from '../layers/findLayer';
import { currentFrameTime } from '../playback/currentFrameTime';

/** Keeps the selected layer's pose of this moment in a key for each part of it. */
export function keyTransformAtPlayhead(editor: Editor): void {
  const { selectedLayerId, time } = editor.state;
  const layer = findEditableLayer(editor, selectedLayerId);
  if (!layer) return;
  editor.playback.stopPlayback();
  const pose = layerPoseAt(layer, time);
  const frame = currentFrameTime(editor.state);
  const keyed = transform.reduce(
    (now, property) => setPropertyValue(now, property, frame, pose[property], true),
    layer,
  );
  editor.document.edit({ label: keysLabel, change: changeLayer(layer.id, () => keyed) });
}

const transform = ['x', 'y', 'scaleX', 'scaleY', 'rotation', 'opacity'] satisfies AnimatableProperty[];
