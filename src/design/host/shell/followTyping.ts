import type { Editor } from '#design/editor';
import { getNodeSpace } from '#design/scene';
import { boardViewport } from './boardViewport';

/** Pixels: letters that show smaller can't be read on a phone, and come as large as others on the page. */
const leastLetters = 8;
const readableLetters = 16;
/** Pixels beside the text. */
const room = 24;

type View = Pick<Editor['state'], 'panX' | 'panY' | 'zoom'>;

/**
 * The caret never leaves the picture while somebody types. On a phone the letters of a whole screen are specks, too: they come closer, above the
 * keyboard, and afterwards the view goes back, unless it was moved meanwhile. The answer ends that.
 */
export function followTyping(board: HTMLElement, editor: Editor): () => void {
  const { textEditor } = editor.textEditing;
  let editedId: string | null = null;
  let frame = 0;
  let visit: { from: View; shown: View } | undefined;
  let caretPlace = '';
  let isPressed = false;

  function comeCloser(): void {
    const { graph, state } = editor;
    const node = graph.getNode(state.editingTextId ?? '');
    if (!node || node.fontSize * state.zoom >= leastLetters) return;
    editor.setZoomAroundPoint(readableLetters / node.fontSize, 0, 0);
    const { clientWidth: width, clientHeight: height } = board;
    const { zoom } = editor.state;
    const caret = textEditor.getCaretRect();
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
    if (!from || !shown || !isSameView(editor.state, shown)) return;
    editor.setZoomAroundPoint(from.zoom, 0, 0);
    editor.pan(from.panX - editor.state.panX, from.panY - editor.state.panY);
  }

  function showCaret(): void {
    const { node } = textEditor;
    const caret = node && textEditor.getCaretRect();
    if (!caret) return;
    const { graph, state } = editor;
    const [upper, lower] = [caret.y0, caret.y1].map((y) =>
      getNodeSpace(graph).toScreen(node, { x: caret.x, y }, state),
    );
    const { left, right, top, bottom } = shownPart(board);
    const x = wayInto(upper.x, lower.x, left, right);
    const y = wayInto(upper.y, lower.y, top, bottom);
    if (!x && !y) return;
    const isVisit = visit && isSameView(state, visit.shown);
    editor.pan(x, y);
    if (visit && isVisit) visit.shown = editor.state;
  }

  /** Whoever presses somewhere sees that place, and whoever moves the view may look elsewhere. */
  function followCaret(): void {
    const place = `${textEditor.caretIndex} ${textEditor.text.length}`;
    if (place === caretPlace) return;
    caretPlace = place;
    if (!isPressed) showCaret();
  }

  const endListening = editor.store.subscribe(({ editingTextId }) => {
    if (editingTextId === editedId) {
      if (editingTextId) followCaret();
      return;
    }
    editedId = editingTextId;
    caretPlace = '';
    if (!matchMedia('(pointer: coarse)').matches) return;
    cancelAnimationFrame(frame);
    frame = requestAnimationFrame(editingTextId ? comeCloser : goBack);
  });
  const listening = new AbortController();
  const { signal } = listening;
  board.addEventListener('pointerdown', () => (isPressed = true), { signal, capture: true });
  for (const end of ['pointerup', 'pointercancel']) {
    addEventListener(end, () => (isPressed = false), { signal });
  }
  // The keyboard of a phone comes a moment later.
  visualViewport?.addEventListener('resize', showCaret, { signal });
  return () => {
    cancelAnimationFrame(frame);
    endListening();
    listening.abort();
  };
}

function isSameView(one: View, other: View): boolean {
  return one.panX === other.panX && one.panY === other.panY && one.zoom === other.zoom;
}

/** What can be seen of the board, in its own pixels: a phone's keyboard lies over the rest. */
function shownPart(board: HTMLElement) {
  const { width, height, top = 0 } = boardViewport(board);
  const page = board.getBoundingClientRect();
  const { offsetTop = 0, height: shownHeight = innerHeight } = visualViewport ?? {};
  return {
    left: 0,
    right: width,
    top: Math.max(top, offsetTop - page.top),
    bottom: Math.min(top + height, offsetTop + shownHeight - page.top),
  };
}

/** How far the view moves for a stretch that lies outside: it comes a good way in, so that the next letters have room. */
function wayInto(one: number, other: number, least: number, most: number): number {
  const [from, to] = one < other ? [one, other] : [other, one];
  const inside = Math.min((most - least) / 4, (most - least - (to - from)) / 2);
  if (inside < 0) return 0;
  if (from < least) return least + inside - from;
  return to > most ? most - inside - to : 0;
}
