import type { DesignNode, Stroke } from '#design/scene';
import { cutsOffLines } from '#design/text';
import type { DrawContext } from '../core/DrawContext';
import { getStrokeGeometry } from '../shapes/geometryPaths';
import { clipToSide, drawStrokeAlong } from '../strokes/drawStrokeAlong';
import { hasStrokeBelow } from '../strokes/hasStrokeBelow';
import { coveredOutline } from './coveredOutline';

/** Along the letters, on the side where it belongs. */
export function drawTextStroke(context: DrawContext, node: DesignNode, stroke: Stroke): void {
  const { renderer, canvas } = context;
  canvas.save();
  if (cutsOffLines(node)) {
    // Around the letters that show it reaches out of the box.
    const { weight } = stroke;
    const box = [-weight, -weight, node.width + weight, node.height + weight];
    canvas.clipRect(box, renderer.drawing.ClipOp.Intersect, false);
  }
  const stored = getStrokeGeometry(renderer, node);
  const outline = stored.length && stroke.align === 'CENTER' ? null : coveredOutline(context, node);
  const isWhole = hasStrokeBelow(node);
  // The area in a file lies on both sides of the letters.
  if (stored.length && outline && !isWhole) clipToSide(context, outline, stroke);
  for (const path of stored) canvas.drawPath(path, renderer.paints.fillPaint);
  if (!stored.length && outline) drawStrokeAlong(context, outline, node, stroke, isWhole);
  canvas.restore();
}
