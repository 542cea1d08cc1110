import { type AnimatableProperty, addKeyOnCurve } from '#animation/document';
import { keyNear } from '#animation/timeline';
import { keysLabel } from '../document/Edit';
import type { Editor } from '../Editor';
import { changeChosenLayers } from '../layers/changeChosenLayers';
import { currentFrameTime } from '../playback/currentFrameTime';

/** Keeps the chosen layers' pose of this frame in a key for each part of it. The motion stays as it was, and so do keys that are there already. */
export function keyTransformAtPlayhead(editor: Editor): void {
  const { fps } = editor.state.view;
  editor.playback.stopPlayback();
  const frame = currentFrameTime(editor.state);
  changeChosenLayers(editor, keysLabel, (layer) =>
    transform.reduce(
      (now, property) => (keyNear(now.tracks[property], frame, fps) ? now : addKeyOnCurve(now, property, frame)),
      layer,
    ),
  );
}

const transform = ['x', 'y', 'scaleX', 'scaleY', 'rotation', 'opacity'] satisfies AnimatableProperty[];
