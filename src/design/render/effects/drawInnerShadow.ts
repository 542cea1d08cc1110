import type { DesignNode, Effect } from '#design/scene';
import type { DrawContext } from '../core/DrawContext';
import { toDrawingBlendMode } from '../paints/blendModes';
import { toDrawingColor } from '../paints/resolvePaintColor';
import { clipNodeShape, drawNodeShape } from '../shapes/NodeShape';
import { drawOpaqueText } from '../text/drawText';
import { blurSigma } from './effectReach';
import { inShadowSpace, type Shadow } from './shadowCaster';

/** The blurred colour of all that lies outside the moved shape, as far as it falls into the shape. */
export function drawInnerShadow(context: DrawContext, node: DesignNode, effect: Effect): void {
  const { renderer, canvas, graph } = context;
  const { DstIn } = renderer.drawing.BlendMode;
  const blendMode = toDrawingBlendMode(renderer.drawing, effect.blendMode);
  inShadowSpace(canvas, graph, node, effect, (shadow) => {
    const { shape } = shadow;
    if (shape.type !== 'TEXT') {
      clipNodeShape(renderer, canvas, shape);
      renderer.withLayer(canvas, { blendMode }, () => drawSurroundings(context, effect, shadow));
      return;
    }
    renderer.withLayer(canvas, { blendMode }, () => {
      drawSurroundings(context, effect, shadow);
      renderer.withLayer(canvas, { blendMode: DstIn }, () => drawOpaqueText(context, shape));
    });
  });
}

function drawSurroundings(context: DrawContext, effect: Effect, { shape, offset }: Shadow): void {
  const { renderer, canvas, graph } = context;
  const { drawing, filters } = renderer;
  const { auxFill } = renderer.paints;
  const { r, g, b, a } = toDrawingColor(graph, effect.color);
  renderer.withLayer(canvas, { imageFilter: filters.blur(blurSigma(effect.radius), drawing.TileMode.Decal) }, () => {
    auxFill.setColorComponents(r, g, b, a);
    canvas.drawPaint(auxFill);
    canvas.translate(offset.x, offset.y);
    renderer.withLayer(canvas, { blendMode: drawing.BlendMode.DstOut }, () => {
      auxFill.setColorComponents(0, 0, 0, 1);
      if (shape.type === 'TEXT') drawOpaqueText(context, shape);
      else drawNodeShape(renderer, canvas, shape, auxFill, -effect.spread);
    });
  });
}
