import type { DesignNode, Effect } from '#design/scene';
import { cutsOffLines } from '#design/text';
import type { DrawContext } from '../core/DrawContext';
import { toDrawingBlendMode } from '../paints/blendModes';
import { drawNodeFills } from '../paints/drawNodeFills';
import { toDrawingColor } from '../paints/resolvePaintColor';
import { drawNodeStrokes } from '../strokes/drawNodeStrokes';
import { blurSigma } from './blurs';
import { clipToCaster, drawCaster } from './drawCaster';
import { inShadowSpace, type Shadow } from './inShadowSpace';

/** Cast by the node's filled shape or its letters, and by the strokes of what has no fill. */
export function drawDropShadow(context: DrawContext, node: DesignNode, effect: Effect): void {
  const { canvas, graph } = context;
  inShadowSpace(canvas, graph, node, effect, (shadow) => {
    const { fills, strokes } = shadow.shape;
    const isOutline = !fills.some(({ visible }) => visible) && strokes.some(({ visible }) => visible);
    if (isOutline) drawPictureShadow(context, effect, shadow, drawNodeStrokes);
    else if (cutsOffLines(shadow.shape)) drawCutShadow(context, effect, shadow);
    else {
      if (effect.showShadowBehindNode === false) clipToCaster(context, shadow.shape, true);
      if (hasEmoji(shadow.shape)) drawPictureShadow(context, effect, shadow, drawNodeFills);
      else drawShapeShadow(context, effect, shadow);
    }
  });
}

function drawShapeShadow(context: DrawContext, effect: Effect, { shape, offset }: Shadow): void {
  const { renderer, canvas, graph } = context;
  const { drawing, filters } = renderer;
  const { auxFill } = renderer.paints;
  const { r, g, b, a } = toDrawingColor(graph, effect.color);
  auxFill.setColorComponents(r, g, b, a);
  auxFill.setMaskFilter(filters.maskBlur(blurSigma(effect.radius)));
  auxFill.setBlendMode(toDrawingBlendMode(drawing, effect.blendMode));
  canvas.translate(offset.x, offset.y);
  drawCaster(context, shape, auxFill, effect.spread);
  auxFill.setMaskFilter(null);
  auxFill.setBlendMode(drawing.BlendMode.SrcOver);
}

/** The shadow of the lines that a text's box shows. They are cut before they blur, and only they can hide what lies behind them. */
function drawCutShadow(context: DrawContext, effect: Effect, shadow: Shadow): void {
  const { renderer, canvas } = context;
  const { BlendMode } = renderer.drawing;
  const { auxFill } = renderer.paints;
  const drawLetters = (inLayer: DrawContext, node: DesignNode) => {
    auxFill.setColorComponents(0, 0, 0, 1);
    drawCaster(inLayer, node, auxFill, 0);
  };
  const { shape } = shadow;
  const blendMode = toDrawingBlendMode(renderer.drawing, effect.blendMode);
  renderer.withLayer(canvas, { blendMode }, (inside) => {
    const target = { ...context, canvas: inside };
    drawPictureShadow(target, effect, shadow, hasEmoji(shape) ? drawNodeFills : drawLetters);
    if (effect.showShadowBehindNode !== false) return;
    auxFill.setBlendMode(BlendMode.DstOut);
    drawLetters(target, shape);
    auxFill.setBlendMode(BlendMode.SrcOver);
  });
}

/** Emoji have no outlines to be filled. */
function hasEmoji({ type, text }: DesignNode): boolean {
  return type === 'TEXT' && /\p{Emoji_Presentation}|\uFE0F/u.test(text);
}

/** The shadow of whatever `draw` shows. It can't spread. */
function drawPictureShadow(
  context: DrawContext,
  effect: Effect,
  { shape, offset }: Shadow,
  draw: (context: DrawContext, node: DesignNode) => void,
): void {
  const { renderer, canvas, graph } = context;
  const { drawing, filters } = renderer;
  const color = toDrawingColor(graph, effect.color);
  const look = {
    blendMode: toDrawingBlendMode(drawing, effect.blendMode),
    imageFilter: filters.dropShadow(offset.x, offset.y, blurSigma(effect.radius), color),
  };
  renderer.withLayer(canvas, look, (inside) => draw({ ...context, canvas: inside }, shape));
}
