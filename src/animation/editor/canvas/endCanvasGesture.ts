/*
 * Closes the open canvas gesture when its pointer is lifted or lost. Events of another pointer,
 * such as a second finger, are ignored.
 */
import type { Editor } from '../Editor';
import { cancelCanvasGesture, forgetCanvasGesture } from './cancelCanvasGesture';
import { canvasTools } from './tools/canvasTools';
import { updateCanvasGesture } from './updateCanvasGesture';

/** A lifted pointer makes the drag one undo step; a lost one cancels it. */
export function endCanvasGesture(editor: Editor, event: PointerEvent): void {
  const { openEdits } = editor;
  if (openEdits.canvas?.pointerId !== event.pointerId) return;
  if (event.type === 'pointerup') finishCanvasGesture(editor, event);
  else cancelCanvasGesture(editor);
}

function finishCanvasGesture(editor: Editor, event: PointerEvent): void {
  const { openEdits, document } = editor;
  // The release may lie further on than the last move. A press that never moved gets no such
  // update.
  if (openEdits.canvas?.moved) updateCanvasGesture(editor, event);
  // Taken after that update and before the gesture is forgotten, as the steps below still need it.
  const gesture = openEdits.canvas;
  forgetCanvasGesture(editor);
  if (gesture?.mode === 'draw') canvasTools[editor.state.tool].end?.(editor, editor.view.pointAt(event), gesture.start);
  if (!gesture?.changed) return;
  // The layers already have their new values, so the view passes through unchanged; the edit only
  // records the way back to the view from before the drag.
  document.edit({ label: 'Изменение слоя', change: (view) => view, undoTo: gesture.view });
}
