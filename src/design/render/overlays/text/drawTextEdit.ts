import { CARET_COLOR, type DesignNode, TEXT_SELECTION_ALPHA } from '#design/scene';
import { fillWith, inNode, type OverlayContext, selectionColors, strokeWith } from '../OverlayContext';

/** The box, the selected letters and the caret of the text that is being typed. */
export function drawTextEdit(context: OverlayContext): void {
  const { canvas, graph, state, textEditor } = context;
  const node = state.editingTextId && graph.getNode(state.editingTextId);
  if (!node || !textEditor?.isActive) return;
  const { color } = selectionColors(context);
  const showsCaret = textEditor.caretVisible && !textEditor.hasSelection();
  inNode(context, node, (pixel) => {
    if (node.textPathData) {
      if (showsCaret) drawPathCaret(context, node, textEditor.caretIndex ?? 0, pixel);
      return;
    }
    canvas.drawRect4f(0, 0, node.width, node.height, strokeWith(context, color, { width: pixel }));
    for (const { x, y, width, height } of textEditor.getSelectionRects()) {
      canvas.drawRect4f(x, y, x + width, y + height, fillWith(context, color, TEXT_SELECTION_ALPHA));
    }
    const caret = showsCaret && textEditor.getCaretRect();
    if (!caret) return;
    const { x, y0, y1 } = caret;
    canvas.drawRect4f(x - pixel / 2, y0, x + pixel / 2, y1, fillWith(context, CARET_COLOR));
  });
}

/** Across the path, at the letter. */
function drawPathCaret(context: OverlayContext, node: DesignNode, index: number, pixel: number): void {
  const placed = (node.derivedTextGlyphs ?? []).map((glyph, k) => ({ glyph, start: glyph.firstCharacter ?? k }));
  const before = placed.filter(({ start }) => start <= index);
  const { glyph } = before.reduce((last, each) => (each.start > last.start ? each : last), before[0] ?? {});
  if (!glyph?.fontSize) return;
  const { x, y, fontSize, rotation = 0 } = glyph;
  const height = 0.72 * fontSize;
  const paint = strokeWith(context, selectionColors(context).color, { width: 1.5 * pixel });
  context.canvas.drawLine(x, y, x - Math.sin(rotation) * height, y - Math.cos(rotation) * height, paint);
}
