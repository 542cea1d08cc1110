/*
 * Draws up to four separate lines that share the stroke's colour, dashes and cap but not its
 * width, so the corners of the node are not rounded.
 */
import type { DesignNode, Stroke } from '#design/scene';
import type { DrawContext } from '../core/DrawContext';
import { setStrokeStyle } from './setStrokeStyle';

/** A line along each side with the side's own weight, straight through the corners. */
export function drawSideStrokes({ renderer, canvas }: DrawContext, node: DesignNode, stroke: Stroke): void {
  const { width, height } = node;
  const { strokePaint } = renderer.paints;
  const inwards = stroke.align === 'INSIDE' ? 0.5 : stroke.align === 'OUTSIDE' ? -0.5 : 0;
  setStrokeStyle(renderer, node, stroke);
  const draw = (weight: number, line: (inset: number) => readonly [number, number, number, number]) => {
    // A width of 0 would still be drawn as a thin line.
    if (!(weight > 0)) return;
    strokePaint.setStrokeWidth(weight);
    // Half the side's weight moves the line: a top weight of 4 inside lies at y = 2 and covers 0
    // to 4.
    canvas.drawLine(...line(weight * inwards), strokePaint);
  };
  draw(node.borderTopWeight, (inset) => [0, inset, width, inset]);
  draw(node.borderRightWeight, (inset) => [width - inset, 0, width - inset, height]);
  draw(node.borderBottomWeight, (inset) => [0, height - inset, width, height - inset]);
  draw(node.borderLeftWeight, (inset) => [inset, 0, inset, height]);
  strokePaint.setPathEffect(null);
}
