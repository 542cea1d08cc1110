import type { Vector } from '#animation/document';
import type { Editor } from '../Editor';
import type { EditorState } from '../EditorState';
import { chosenLayers } from '../layers/chosenLayers';
import { isDraggable } from '../layers/isShown';
import { selectedLayerOf } from '../layers/selectedLayerOf';
import { beginCanvasGesture } from './beginCanvasGesture';
import { type PointHandle, pointHandleAt } from './paths/pointEditor';
import { canvasTools } from './tools/canvasTools';
import { nearestTransformHandle, reachOf, type TransformHandle } from './transform/nearestTransformHandle';
import { selectionFrameOf } from './transform/selectionFrame';
import { toScreen } from './view/toScreen';

/** The handle of the selection, or of the edited path, that lies under a pointer. */
export function handleAt({ state, view }: Editor, event: PointerEvent): TransformHandle | PointHandle | null {
  const { handles } = canvasTools[state.tool];
  return handles ? handlesAt[handles](state, toScreen(state)(view.pointAt(event)), reachOf(event)) : null;
}

/** Begins to drag the handle under the pointer, if there is one. */
export function pressHandle(editor: Editor, event: PointerEvent): boolean {
  const { state } = editor;
  const handle = handleAt(editor, event);
  const selected = selectedLayerOf(state);
  // Of several layers that grow together, the selected one may be locked.
  const layer = selected?.locked ? chosenLayers(state).find((other) => isDraggable(other, state.time)) : selected;
  if (!handle || !layer || event.button !== 0) return false;
  if (handle.mode === 'node') editor.store.setState({ selectedPointIndex: handle.index });
  beginCanvasGesture(editor, event, handle.mode, layer, handle.index);
  return true;
}

const handlesAt = {
  frame(state: EditorState, pointer: Vector, reach: number) {
    const frame = selectionFrameOf(state);
    return frame && nearestTransformHandle(frame, pointer, reach);
  },
  points: (state: EditorState, pointer: Vector, reach: number) => pointHandleAt(state, pointer, Math.max(14, reach)),
};
