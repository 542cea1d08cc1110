import type { DesignNode, Paint } from '#design/scene';
import type { DrawContext } from '../core/DrawContext';
import { drawDerivedGlyphs } from './drawDerivedGlyphs';

/** A text with `fillPaint`, which the caller has set to the paint. */
export function drawText(context: DrawContext, node: DesignNode, _paint: Paint): void {
  if (node.text) drawDerivedGlyphs(context, node, context.renderer.paints.fillPaint);
}

/** The letters alone, for shadows and masks. */
export function drawOpaqueText(context: DrawContext, node: DesignNode): void {
  const { auxFill } = context.renderer.paints;
  auxFill.setColorComponents(0, 0, 0, 1);
  drawDerivedGlyphs(context, node, auxFill);
}
