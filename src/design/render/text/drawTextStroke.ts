import type { DesignNode, Stroke } from '#design/scene';
import { cutsOffLines } from '#design/text';
import type { DrawContext } from '../core/DrawContext';
import { getStrokeGeometry } from '../shapes/geometryPaths';
import { drawStrokeAlong } from '../strokes/drawStrokeAlong';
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
  for (const path of stored) canvas.drawPath(path, renderer.paints.fillPaint);
  const outline = stored.length ? null : coveredOutline(context, node);
  if (outline) drawStrokeAlong(context, outline, node, stroke);
  canvas.restore();
}
