import type { Paint as DrawingPaint } from 'canvaskit-wasm';
import type { DecorationRect } from '#design/text';
import { drawPath } from '#platform/drawing';
import type { DrawContext } from '../core/DrawContext';
import { toDrawingColor } from '../paints/resolvePaintColor';
import { addDecoration } from './addDecoration';

/** The lines under and through a text, in the paint of its letters unless they have a colour of their own. */
export function drawDecorations(context: DrawContext, rects: readonly DecorationRect[], textPaint: DrawingPaint): void {
  const { drawing } = context.renderer;
  for (const rect of rects) {
    const own = rect.fills?.find(({ type, visible }) => type === 'SOLID' && visible);
    const paint = textPaint.copy();
    if (own) {
      const { r, g, b, a } = toDrawingColor(context.graph, own.color);
      paint.setShader(null);
      paint.setColorComponents(r, g, b, a * own.opacity);
    }
    const line = drawPath(drawing, (path) => addDecoration(drawing, path, rect));
    context.canvas.drawPath(line, paint);
    line.delete();
    paint.delete();
  }
}
