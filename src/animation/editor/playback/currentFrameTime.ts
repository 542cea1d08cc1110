import { snapToFrame } from '#animation/document';
import type { AnimationEditorState } from '../AnimationEditorState';

/** Where the frame at the playhead begins, in seconds. */
export function currentFrameTime({ time, view }: AnimationEditorState): number {
  return snapToFrame(time, view.fps, view.duration);
}
