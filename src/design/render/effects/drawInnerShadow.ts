/*
 * Clips to the caster, then fills a layer with the shadow's colour and cuts the moved caster out
 * of it. Blur and blend mode belong to the layer, so they act on the finished cut-out when the
 * layer is put back.
 */
import type { DesignNode, Effect } from '#design/scene';
import type { DrawContext } from '../core/DrawContext';
import { toDrawingBlendMode } from '../paints/blendModes';
import { toDrawingColor } from '../paints/resolvePaintColor';
import { blurSigma } from './blurs';
import { casterBounds, clipToCaster, drawCaster } from './drawCaster';

/** The blurred colour of all that lies outside the moved shape, as far as it falls into the shape. */
export function drawInnerShadow(context: DrawContext, node: DesignNode, effect: Effect): void {
  const { renderer, canvas } = context;
  const { drawing, filters } = renderer;
  canvas.save();
  clipToCaster(context, node);
  const look = {
    bounds: casterBounds(context, node, 2 * effect.radius),
    blendMode: toDrawingBlendMode(drawing, effect.blendMode),
    imageFilter: filters.blur(blurSigma(effect.radius), drawing.TileMode.Decal),
  };
  renderer.withLayer(canvas, look, (inside) => drawSurroundings({ ...context, canvas: inside }, node, effect));
  canvas.restore();
}

function drawSurroundings(context: DrawContext, node: DesignNode, { color, offset, spread }: Effect): void {
  const { renderer, canvas, graph } = context;
  const { DstOut, SrcOver } = renderer.drawing.BlendMode;
  const { auxFill } = renderer.paints;
  const { r, g, b, a } = toDrawingColor(graph, color);
  auxFill.setColorComponents(r, g, b, a);
  canvas.drawPaint(auxFill);
  canvas.translate(offset.x, offset.y);
  // DstOut takes away by the alpha of what is drawn, so the hole needs full alpha, whatever the
  // shadow's own is.
  auxFill.setColorComponents(0, 0, 0, 1);
  auxFill.setBlendMode(DstOut);
  // A positive spread shrinks the hole, and the shadow reaches further in.
  drawCaster(context, node, auxFill, -spread);
  // The renderer's other drawing shares this paint.
  auxFill.setBlendMode(SrcOver);
}
