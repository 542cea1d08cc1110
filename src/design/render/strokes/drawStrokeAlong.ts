import type { Path } from 'canvaskit-wasm';
import type { DesignNode, Stroke } from '#design/scene';
import type { DrawContext } from '../core/DrawContext';
import { setStrokeStyle } from './setStrokeStyle';

/** Along a closed outline, on the stroke's own side of it. */
export function drawStrokeAlong(
  { renderer, canvas }: DrawContext,
  outline: Path,
  node: DesignNode,
  stroke: Stroke,
): void {
  const { Intersect, Difference } = renderer.drawing.ClipOp;
  const { strokePaint } = renderer.paints;
  setStrokeStyle(renderer, node, stroke);
  canvas.save();
  if (stroke.align !== 'CENTER') {
    canvas.clipPath(outline, stroke.align === 'INSIDE' ? Intersect : Difference, true);
    strokePaint.setStrokeWidth(2 * stroke.weight);
  }
  canvas.drawPath(outline, strokePaint);
  canvas.restore();
  strokePaint.setPathEffect(null);
}
