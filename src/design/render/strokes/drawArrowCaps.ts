/*
 * Draws the heads at the ends of one stroke with the shared paints as they stand: an equilateral
 * head is filled with `fillPaint`, the others are lines with `strokePaint`.
 */
import { arrowHeadLines, arrowHeadTriangle, type DesignNode, type Stroke, strokeArrows } from '#design/scene';
import { drawPath } from '#platform/drawing';
import type { DrawContext } from '../core/DrawContext';

/** The arrows at the open ends of a line or vector. */
export function drawArrowCaps({ renderer, canvas }: DrawContext, node: DesignNode, stroke: Stroke): void {
  const { drawing, paints } = renderer;
  for (const { x, y, angle, cap } of strokeArrows(node, stroke)) {
    if (cap === 'ARROW_EQUILATERAL') {
      const corners = arrowHeadTriangle(x, y, angle, stroke.weight).flatMap((corner) => [corner.x, corner.y]);
      const head = drawPath(drawing, (path) => path.addPolygon(corners, true));
      canvas.drawPath(head, paints.fillPaint);
      head.delete();
      continue;
    }
    // The stroke itself is drawn first and may leave twice its weight and another cap on this
    // shared paint.
    paints.strokePaint.setStrokeWidth(stroke.weight);
    paints.strokePaint.setStrokeCap(drawing.StrokeCap.Round);
    for (const { from, to } of arrowHeadLines(x, y, angle, stroke.weight)) {
      canvas.drawLine(from.x, from.y, to.x, to.y, paints.strokePaint);
    }
  }
}
