import type { Paint as DrawingPaint } from 'canvaskit-wasm';
import type { DecorationRect } from '#design/text';
import { drawPath } from '#platform/drawing';
import type { DrawContext } from '../core/DrawContext';
import { toDrawingColor } from '../paints/resolvePaintColor';

/** The lines under and through a text, in its paint unless they have a colour of their own. */
export function drawDecorations(context: DrawContext, rects: readonly DecorationRect[], textPaint: DrawingPaint): void {
  for (const rect of rects) {
    if (!(rect.height > 0)) continue;
    const own = rect.fills.find(({ type, visible }) => type === 'SOLID' && visible);
    const paint = textPaint.copy();
    if (own) {
      const { r, g, b, a } = toDrawingColor(context.graph, own.color);
      paint.setShader(null);
      paint.setColorComponents(r, g, b, a * own.opacity);
    }
    styles[rect.style](context, rect, paint);
    paint.delete();
  }
}

type DrawLine = (context: DrawContext, rect: DecorationRect, paint: DrawingPaint) => void;

const styles: Record<DecorationRect['style'], DrawLine> = {
  SOLID({ canvas }, { x, y, width, height }, paint) {
    canvas.drawRect4f(x, y, x + width, y + height, paint);
  },
  DOTTED({ canvas }, { x, y, width, height }, paint) {
    const radius = height / 2;
    for (let center = x + radius; center <= x + width - radius; center += 2 * height) {
      canvas.drawCircle(center, y + radius, radius, paint);
    }
  },
  WAVY({ renderer, canvas }, { x, y, width, height }, paint) {
    const { drawing } = renderer;
    const wave = 3.5 * height;
    const middle = y + height / 2;
    const step = Math.max(0.25, wave / 32);
    const heightAt = (along: number) => middle + (height / 2) * Math.cos((2 * Math.PI * along) / wave);
    const path = drawPath(drawing, (builder) => {
      builder.moveTo(x, heightAt(0));
      for (let along = step; along < width; along += step) builder.lineTo(x + along, heightAt(along));
      builder.lineTo(x + width, heightAt(width));
    });
    paint.setStyle(drawing.PaintStyle.Stroke);
    paint.setStrokeWidth((2 * height) / 3);
    canvas.drawPath(path, paint);
    path.delete();
  },
};
