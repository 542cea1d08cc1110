/*
 * Decides between drawing a text and typing in one that exists. Without an unlocked text under the
 * press, the drag is handed to startDraw at once. Otherwise the first move starts the drawing,
 * from the original press, and a commit without moves opens the text for typing.
 */
import type { Editor } from '#design/editor';
import { type DesignNode, FINGER_HIT_TOLERANCE, HIT_TEST_TOLERANCE } from '#design/scene';
import type { CanvasDrag, CanvasPointer } from './CanvasDrag';
import { startDraw } from './startDraw';
import { typeInTextAt } from './startTextSelection';

/** Draws a new text. A click on one that is there types in that. */
export function startText(editor: Editor, start: CanvasPointer): CanvasDrag {
  const text = textAt(editor, start);
  if (!text) return startDraw(editor, 'TEXT', start);
  let drawing: CanvasDrag | undefined;
  return {
    draws: true,
    scrolls: true,
    move(pointer) {
      drawing ??= startDraw(editor, 'TEXT', start);
      drawing.move(pointer);
    },
    commit() {
      if (drawing) drawing.commit();
      else {
        editor.setTool('SELECT');
        typeInTextAt(editor, text.id, start);
      }
    },
    cancel: () => drawing?.cancel(),
  };
}

/** Locked texts are ground. */
function textAt({ graph, state }: Editor, { x, y, isFinger }: CanvasPointer): DesignNode | undefined {
  // Divided by zoom, the reach stays the same on screen. A finger's own reach counts only if the
  // first finds no text.
  const hits = [HIT_TEST_TOLERANCE, ...(isFinger ? [FINGER_HIT_TOLERANCE] : [])].map((reach) =>
    graph.hitTestDeep(x, y, state.currentPageId, reach / state.zoom),
  );
  const text = hits.find((hit) => hit?.type === 'TEXT');
  return text && !graph.closest(text.id, ({ locked }) => locked) ? text : undefined;
}
