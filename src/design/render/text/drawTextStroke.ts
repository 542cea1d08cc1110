import type { DesignNode, Stroke } from '#design/scene';
import type { DrawContext } from '../core/DrawContext';
import { getStrokeGeometry } from '../shapes/geometryPaths';
import { setStrokeStyle } from '../strokes/setStrokeStyle';
import { textOutline } from './textOutline';

/** Along the letters, on the side where it belongs. */
export function drawTextStroke(context: DrawContext, node: DesignNode, stroke: Stroke): void {
  const { renderer, canvas } = context;
  const { drawing, paints } = renderer;
  const stored = getStrokeGeometry(renderer, node);
  for (const path of stored) canvas.drawPath(path, paints.fillPaint);
  const outline = stored.length ? null : textOutline(context, node);
  if (!outline) return;
  const { Intersect, Difference } = drawing.ClipOp;
  setStrokeStyle(renderer, node, stroke);
  canvas.save();
  if (stroke.align !== 'CENTER') {
    canvas.clipPath(outline, stroke.align === 'INSIDE' ? Intersect : Difference, true);
    paints.strokePaint.setStrokeWidth(2 * stroke.weight);
  }
  canvas.drawPath(outline, paints.strokePaint);
  canvas.restore();
  paints.strokePaint.setPathEffect(null);
}
