import { snapToFrame } from '#animation/document';
import type { EditorState } from '../EditorState';

/** Where the frame at the playhead begins, in seconds. */
export function currentFrameTime({ time, view }: EditorState): number {
  return snapToFrame(time, view.fps, view.duration);
}
