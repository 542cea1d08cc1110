import type { Editor } from '#design/editor';
import type { CanvasDrag, CanvasPointer } from './CanvasDrag';

/** Moves the view with the pointer. */
export function startPan(editor: Editor, { screen }: CanvasPointer): CanvasDrag {
  let last = screen;
  return {
    cursor: 'grabbing',
    move({ screen: next }) {
      editor.pan(next.x - last.x, next.y - last.y);
      last = next;
    },
    commit() {},
    cancel() {},
  };
}
