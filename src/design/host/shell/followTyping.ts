import type { Editor } from '#design/editor';
import { getNodeSpace } from '#design/scene';

/** Pixels: letters that show smaller can't be read on a phone, and come as large as others on the page. */
const leastLetters = 8;
const readableLetters = 16;
/** Pixels beside the text. */
const room = 24;

/**
 * On a phone the letters of a whole screen are specks: they come closer while somebody types them, above the keyboard. Afterwards the view
 * goes back, unless it was moved meanwhile. The answer ends that.
 */
export function followTyping(board: HTMLElement, editor: Editor): () => void {
  let editedId: string | null = null;
  let frame = 0;
  let visit: { from: Editor['state']; shown: Editor['state'] } | undefined;

  function comeCloser(): void {
    const { graph, state, textEditing } = editor;
    const node = graph.getNode(state.editingTextId ?? '');
    if (!node || node.fontSize * state.zoom >= leastLetters) return;
    editor.setZoomAroundPoint(readableLetters / node.fontSize, 0, 0);
    const { clientWidth: width, clientHeight: height } = board;
    const { zoom } = editor.state;
    const caret = textEditing.textEditor.getCaretRect();
    const { x, y } = getNodeSpace(graph).toScreen(node, { x: caret?.x ?? 0, y: caret?.y0 ?? 0 }, editor.state);
    const isNarrow = node.width * zoom < width - 2 * room;
    const left = isNarrow ? room + (caret?.x ?? 0) * zoom : width / 2;
    editor.pan(left - x, height / 4 - y);
    visit = { from: visit?.from ?? state, shown: editor.state };
  }

  function goBack(): void {
    // Whoever ends the typing by a press may drag something with it.
    if (editor.isInteractiveEditing()) {
      frame = requestAnimationFrame(goBack);
      return;
    }
    const { from, shown } = visit ?? {};
    visit = undefined;
    const { panX, panY, zoom } = editor.state;
    if (!from || panX !== shown?.panX || panY !== shown.panY || zoom !== shown.zoom) return;
    editor.setZoomAroundPoint(from.zoom, 0, 0);
    editor.pan(from.panX - editor.state.panX, from.panY - editor.state.panY);
  }

  const endListening = editor.store.subscribe(({ editingTextId }) => {
    if (editingTextId === editedId || !matchMedia('(pointer: coarse)').matches) return;
    editedId = editingTextId;
    cancelAnimationFrame(frame);
    frame = requestAnimationFrame(editingTextId ? comeCloser : goBack);
  });
  return () => {
    cancelAnimationFrame(frame);
    endListening();
  };
}
