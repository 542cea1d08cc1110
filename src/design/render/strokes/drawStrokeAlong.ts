import type { Path } from 'canvaskit-wasm';
import type { DesignNode, Stroke } from '#design/scene';
import type { DrawContext } from '../core/DrawContext';
import { setStrokeStyle } from './setStrokeStyle';

/** Along a closed outline, on the stroke's own side of it, or on both where something hides the other half. */
export function drawStrokeAlong(
  context: DrawContext,
  outline: Path,
  node: DesignNode,
  stroke: Stroke,
  isWhole = false,
): void {
  const { renderer, canvas } = context;
  const { strokePaint } = renderer.paints;
  setStrokeStyle(renderer, node, stroke);
  canvas.save();
  if (!isWhole) clipToSide(context, outline, stroke);
  if (stroke.align !== 'CENTER') strokePaint.setStrokeWidth(2 * stroke.weight);
  canvas.drawPath(outline, strokePaint);
  canvas.restore();
  strokePaint.setPathEffect(null);
}

/** Leaves the side of an outline on which the stroke belongs. */
export function clipToSide({ renderer, canvas }: DrawContext, outline: Path, { align }: Stroke): void {
  const { Intersect, Difference } = renderer.drawing.ClipOp;
  if (align !== 'CENTER') canvas.clipPath(outline, align === 'INSIDE' ? Intersect : Difference, true);
}
