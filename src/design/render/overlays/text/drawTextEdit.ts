import { boundPaintColors, type Color, type DesignNode, type StyleRun, TEXT_SELECTION_ALPHA } from '#design/scene';
import { boxOf } from '../../shapes/roundedRects';
import { fillWith, inNode, type OverlayContext, selectionColors, strokeWith } from '../OverlayContext';
import { strokeBox, strokeLine } from '../strokeOnPixels';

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
    strokeBox(context, boxOf(node), color, { pixel });
    const ink = inkOf(context, node, textEditor.getRange()[1]);
    for (const { x, y, width, height } of textEditor.getSelectionRects()) {
      // On a ground of the selection's own colour, only the letters' one shows.
      canvas.drawRect4f(x, y, x + width, y + height, fillWith(context, ink, INK_ALPHA));
      canvas.drawRect4f(x, y, x + width, y + height, fillWith(context, color, TEXT_SELECTION_ALPHA));
    }
    const caret = showsCaret && textEditor.getCaretRect();
    if (caret) strokeLine(context, [caret.x, caret.y0, caret.x, caret.y1], ink, { pixel });
  });
}

const INK_ALPHA = 0.25;

/** The colour of the letter before a place, which can be seen on whatever lies below the text; the selection's for gradients and pictures. */
function inkOf(context: OverlayContext, node: DesignNode, place: number): Color {
  const isBefore = ({ start, length, style }: StyleRun) => style.fills && start < place && place <= start + length;
  const ownFills = node.styleRuns.findLast(isBefore)?.style.fills;
  const fills = ownFills ?? boundPaintColors(context.graph, node).fills ?? node.fills;
  const ink = fills.findLast(({ visible, type }) => visible && type === 'SOLID');
  return ink ? { ...ink.color, a: 1 } : selectionColors(context).color;
}

/** Across the path, at the letter. */
function drawPathCaret(context: OverlayContext, node: DesignNode, index: number, pixel: number): void {
  const placed = (node.derivedTextGlyphs ?? []).map((glyph, k) => ({ glyph, start: glyph.firstCharacter ?? k }));
  const before = placed.filter(({ start }) => start <= index);
  const { glyph } = before.reduce((last, each) => (each.start > last.start ? each : last), before[0] ?? {});
  if (!glyph?.fontSize) return;
  const { x, y, fontSize, rotation = 0 } = glyph;
  const height = 0.72 * fontSize;
  const paint = strokeWith(context, selectionColors(context).color, { width: 1.5, pixel });
  context.canvas.drawLine(x, y, x - Math.sin(rotation) * height, y - Math.cos(rotation) * height, paint);
}
