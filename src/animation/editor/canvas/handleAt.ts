/*
 * Finds the handle under a pointer by asking the current tool which kind of handles it shows and
 * searching those. A tool without handles gives null, as does a frame search with no selection
 * frame.
 */
import type { Vector } from '#basics';
import type { AnimationEditorState } from '../AnimationEditorState';
import type { Editor } from '../Editor';
import { type PointHandle, pointHandleAt } from './paths/pointEditor';
import { canvasTools } from './tools/canvasTools';
import { nearestTransformHandle, reachOf, type TransformHandle } from './transform/nearestTransformHandle';
import { selectionFrameOf } from './transform/selectionFrame';
import { toScreen } from './view/toScreen';

/** The handle of the selection, or of the edited path, that lies under a pointer. */
export function handleAt({ state, view }: Editor, event: PointerEvent): TransformHandle | PointHandle | null {
  const { handles } = canvasTools[state.tool];
  // Compared on the screen rather than in the composition, so that the reach of a pointer does not
  // change with the zoom.
  return handles ? handlesAt[handles](state, toScreen(state)(view.pointAt(event)), reachOf(event)) : null;
}

const handlesAt = {
  frame(state: AnimationEditorState, pointer: Vector, reach: number) {
    const frame = selectionFrameOf(state);
    return frame && nearestTransformHandle(frame, pointer, reach);
  },
  // Vertices can be hit from at least 14 screen units away, however small the pointer's own reach
  // is.
  points: (state: AnimationEditorState, pointer: Vector, reach: number) =>
    pointHandleAt(state, pointer, Math.max(14, reach)),
};
