/*
 * Passes each pointer step on to the editor as a pan. Steps are measured on the screen, since
 * canvas coordinates shift as the view pans.
 */
import type { Editor } from '#design/editor';
import type { CanvasDrag, CanvasPointer } from './CanvasDrag';

/** Moves the view with the pointer. */
export function startPan(editor: Editor, { screen }: CanvasPointer): CanvasDrag {
  let last = screen;
  return {
    cursor: 'grabbing',
    movesAtOnce: true,
    move({ screen: next }) {
      const way = { x: next.x - last.x, y: next.y - last.y };
      last = next;
      editor.pan(way.x, way.y);
    },
    commit() {},
    cancel() {},
  };
}
