import type { DesignNode, Effect } from '#design/scene';
import type { DrawContext } from '../core/DrawContext';
import { toDrawingBlendMode } from '../paints/blendModes';
import { toDrawingColor } from '../paints/resolvePaintColor';
import { blurSigma } from './blurs';
import { casterBounds, clipToCaster, drawCaster } from './drawCaster';
import { inShadowSpace, type Shadow } from './inShadowSpace';

/** The blurred colour of all that lies outside the moved shape, as far as it falls into the shape. */
export function drawInnerShadow(context: DrawContext, node: DesignNode, effect: Effect): void {
  const { renderer, canvas, graph } = context;
  const { drawing, filters } = renderer;
  inShadowSpace(canvas, graph, node, effect, (shadow) => {
    clipToCaster(context, shadow.shape);
    const look = {
      bounds: casterBounds(context, shadow.shape, 2 * effect.radius),
      blendMode: toDrawingBlendMode(drawing, effect.blendMode),
      imageFilter: filters.blur(blurSigma(effect.radius), drawing.TileMode.Decal),
    };
    renderer.withLayer(canvas, look, (inside) => drawSurroundings({ ...context, canvas: inside }, effect, shadow));
  });
}

function drawSurroundings(context: DrawContext, effect: Effect, { shape, offset }: Shadow): void {
  const { renderer, canvas, graph } = context;
  const { DstOut, SrcOver } = renderer.drawing.BlendMode;
  const { auxFill } = renderer.paints;
  const { r, g, b, a } = toDrawingColor(graph, effect.color);
  auxFill.setColorComponents(r, g, b, a);
  canvas.drawPaint(auxFill);
  canvas.translate(offset.x, offset.y);
  auxFill.setColorComponents(0, 0, 0, 1);
  auxFill.setBlendMode(DstOut);
  drawCaster(context, shape, auxFill, -effect.spread);
  auxFill.setBlendMode(SrcOver);
}
