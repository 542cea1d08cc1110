import { type AnimatableProperty, addKeyOnCurve } from '#animation/document';
import { keyNear } from '#animation/timeline';
import { changeLayer, keysLabel } from '../document/Edit';
import type { Editor } from '../Editor';
import { findEditableLayer } from '../layers/findLayer';
import { currentFrameTime } from '../playback/currentFrameTime';

/** Keeps the selected layer's pose of this frame in a key for each part of it. The motion stays as it was, and so do keys that are there already. */
export function keyTransformAtPlayhead(editor: Editor): void {
  const { selectedLayerId, view } = editor.state;
  const layer = findEditableLayer(editor, selectedLayerId);
  if (!layer) return;
  editor.playback.stopPlayback();
  const frame = currentFrameTime(editor.state);
  const keyed = transform.reduce(
    (now, property) => (keyNear(now.tracks[property], frame, view.fps) ? now : addKeyOnCurve(now, property, frame)),
    layer,
  );
  if (keyed !== layer) editor.document.edit({ label: keysLabel, change: changeLayer(layer.id, () => keyed) });
}

const transform = ['x', 'y', 'scaleX', 'scaleY', 'rotation', 'opacity'] satisfies AnimatableProperty[];
