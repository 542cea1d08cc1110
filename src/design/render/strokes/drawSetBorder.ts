/*
 * Draws a border in two passes with the same paint: first the corners as solid quarter arcs, then
 * the four sides as dashed lines between them. Each side is a separate line, so its dashes start
 * from the same phase.
 */
import type { DesignNode, Stroke } from '#design/scene';
import type { DrawContext } from '../core/DrawContext';
import { setStrokeStyle } from './setStrokeStyle';

/** The dashed border of a set of variants: its corners are whole, and the dashes start anew on each side. */
export function drawSetBorder({ renderer, canvas }: DrawContext, node: DesignNode, stroke: Stroke): void {
  const { width, height, cornerRadius } = node;
  const { strokePaint } = renderer.paints;
  const inset = stroke.align === 'INSIDE' ? stroke.weight / 2 : stroke.align === 'OUTSIDE' ? -stroke.weight / 2 : 0;
  // The radius shrinks or grows with the inset. In a box 100 wide with radius 10 and weight 4
  // inside, the inset is 2, the radius 8, and the top line runs from x = 10 to 90.
  const radius = Math.max(0, Math.min(cornerRadius, width / 2, height / 2) - inset);
  const [left, top, right, bottom] = [inset, inset, width - inset, height - inset];
  const size = 2 * radius;

  setStrokeStyle(renderer, node, { ...stroke, cap: 'NONE', dashPattern: [] });
  if (radius) {
    canvas.drawArc([left, top, left + size, top + size], 180, 90, false, strokePaint);
    canvas.drawArc([right - size, top, right, top + size], 270, 90, false, strokePaint);
    canvas.drawArc([right - size, bottom - size, right, bottom], 0, 90, false, strokePaint);
    canvas.drawArc([left, bottom - size, left + size, bottom], 90, 90, false, strokePaint);
  }
  // The phase is the first gap's length: with [6, 4] a side starts 4 into its dash and shows its
  // last 2.
  setStrokeStyle(renderer, node, { ...stroke, cap: 'NONE' }, stroke.dashPattern?.[1]);
  canvas.drawLine(left + radius, top, right - radius, top, strokePaint);
  canvas.drawLine(right, top + radius, right, bottom - radius, strokePaint);
  canvas.drawLine(right - radius, bottom, left + radius, bottom, strokePaint);
  canvas.drawLine(left, bottom - radius, left, top + radius, strokePaint);
  strokePaint.setPathEffect(null);
}
