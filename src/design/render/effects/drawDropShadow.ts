import type { DesignNode, Effect } from '#design/scene';
import type { DrawContext } from '../core/DrawContext';
import { toDrawingBlendMode } from '../paints/blendModes';
import { toDrawingColor } from '../paints/resolvePaintColor';
import { clipNodeShape, drawNodeShape } from '../shapes/NodeShape';
import { drawNodeStrokes } from '../strokes/drawNodeStrokes';
import { drawOpaqueText } from '../text/drawText';
import { blurSigma } from './effectReach';
import { inShadowSpace, type Shadow } from './shadowCaster';

/** Cast by the node's filled shape, or by the letters or strokes of what has none. */
export function drawDropShadow(context: DrawContext, node: DesignNode, effect: Effect): void {
  const { renderer, canvas, graph } = context;
  inShadowSpace(canvas, graph, node, effect, (shadow) => {
    const { type, fills, strokes } = shadow.shape;
    const isOutline = !fills.some(({ visible }) => visible) && strokes.some(({ visible }) => visible);
    if (type === 'TEXT' || isOutline) drawPaintedShadow(context, effect, shadow);
    else {
      if (effect.showShadowBehindNode === false) clipNodeShape(renderer, canvas, shadow.shape, true);
      drawShapeShadow(context, effect, shadow);
    }
  });
}

function drawShapeShadow({ renderer, canvas, graph }: DrawContext, effect: Effect, { shape, offset }: Shadow): void {
  const { drawing, filters } = renderer;
  const { auxFill } = renderer.paints;
  const { r, g, b, a } = toDrawingColor(graph, effect.color);
  auxFill.setColorComponents(r, g, b, a);
  auxFill.setMaskFilter(filters.maskBlur(blurSigma(effect.radius)));
  auxFill.setBlendMode(toDrawingBlendMode(drawing, effect.blendMode));
  canvas.translate(offset.x, offset.y);
  drawNodeShape(renderer, canvas, shape, auxFill, effect.spread);
  auxFill.setMaskFilter(null);
  auxFill.setBlendMode(drawing.BlendMode.SrcOver);
}

/** Nothing here can spread. */
function drawPaintedShadow(context: DrawContext, effect: Effect, { shape, offset }: Shadow): void {
  const { renderer, canvas, graph } = context;
  const { drawing, filters } = renderer;
  const color = toDrawingColor(graph, effect.color);
  renderer.withLayer(
    canvas,
    {
      blendMode: toDrawingBlendMode(drawing, effect.blendMode),
      imageFilter: filters.dropShadow(offset.x, offset.y, blurSigma(effect.radius), color),
    },
    () => {
      if (shape.type === 'TEXT') drawOpaqueText(context, shape);
      else drawNodeStrokes(context, shape);
    },
  );
}
