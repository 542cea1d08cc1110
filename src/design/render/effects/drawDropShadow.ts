/*
 * Draws one drop shadow of a node, choosing the way by what the node shows. A plain shape or text
 * is filled once with a blurred paint, which needs no layer. Strokes, emoji, cut-off text and
 * see-through images are drawn as pictures, and a filter makes the shadow from them. The ways that
 * use the renderer's shared `auxFill` must put its settings back, since other drawing uses the
 * same paint.
 */
import { type DesignNode, type Effect, hasGround } from '#design/scene';
import { cutsOffLines, hasEmoji } from '#design/text';
import type { DrawContext } from '../core/DrawContext';
import { recordPicture } from '../core/recordPicture';
import { toDrawingBlendMode } from '../paints/blendModes';
import { drawNodeFills } from '../paints/drawNodeFills';
import { imageCovers } from '../paints/imageShaders';
import { toDrawingColor } from '../paints/resolvePaintColor';
import { drawNodeStrokes } from '../strokes/drawNodeStrokes';
import { blurSigma } from './blurs';
import { clipToCaster, drawCaster } from './drawCaster';
import { drawShadowBehind } from './drawContentShadows';

/** Cast by the node's filled shape or its letters, by what can be seen of its images, and by the strokes of what has no fill. */
export function drawDropShadow(context: DrawContext, node: DesignNode, effect: Effect): void {
  const { canvas } = context;
  const { fills, strokes } = node;
  // Strokes cast only where no fill gives the node a ground. This is asked first, so an outlined
  // text without a fill also goes this way.
  const isOutline = !hasGround(fills) && strokes.some(({ visible }) => visible);
  // Undoes the clip and the translation that the branches below leave behind.
  canvas.save();
  if (isOutline) drawPictureShadow(context, node, effect, drawNodeStrokes);
  else if (cutsOffLines(node)) drawCutShadow(context, node, effect);
  else if (!effect.spread && showsOnlyImages(context, node)) drawImageShadow(context, node, effect);
  else {
    // Clipped before anything is moved by the offset, so the hole stays where the node is while
    // the shadow shifts. Cut text and images see to this setting on their own.
    if (effect.showShadowBehindNode === false) clipToCaster(context, node, true);
    if (showsEmoji(node)) drawPictureShadow(context, node, effect, drawNodeFills);
    else drawShapeShadow(context, node, effect);
  }
  canvas.restore();
}

function drawShapeShadow(context: DrawContext, node: DesignNode, effect: Effect): void {
  const { renderer, canvas, graph } = context;
  const { drawing, filters } = renderer;
  const { auxFill } = renderer.paints;
  const { r, g, b, a } = toDrawingColor(graph, effect.color);
  auxFill.setColorComponents(r, g, b, a);
  auxFill.setMaskFilter(filters.maskBlur(blurSigma(effect.radius)));
  auxFill.setBlendMode(toDrawingBlendMode(drawing, effect.blendMode));
  // Comes after the clip of the caller, whose restore also takes this back.
  canvas.translate(effect.offset.x, effect.offset.y);
  drawCaster(context, node, auxFill, effect.spread);
  // Left as it is, the blur would soften whatever is next filled with this paint.
  auxFill.setMaskFilter(null);
  auxFill.setBlendMode(drawing.BlendMode.SrcOver);
}

/** The shadow of the lines that a text's box shows. They are cut before they blur, and only they can hide what lies behind them. */
function drawCutShadow(context: DrawContext, node: DesignNode, effect: Effect): void {
  const { renderer, canvas } = context;
  const { BlendMode } = renderer.drawing;
  const { auxFill } = renderer.paints;
  // Black and opaque because only the coverage counts, both for the shadow and for the erasing
  // below. The blend mode isn't set here, so the caller's choice holds.
  const drawLetters = (inLayer: DrawContext) => {
    auxFill.setColorComponents(0, 0, 0, 1);
    drawCaster(inLayer, node, auxFill, 0);
  };
  const blendMode = toDrawingBlendMode(renderer.drawing, effect.blendMode);
  // A layer of its own, so that erasing the letters takes away only from the shadow and not from
  // the page below.
  renderer.withLayer(canvas, { blendMode }, (inside) => {
    const target = { ...context, canvas: inside };
    drawPictureShadow(target, node, effect, showsEmoji(node) ? drawNodeFills : drawLetters);
    if (effect.showShadowBehindNode !== false) return;
    auxFill.setBlendMode(BlendMode.DstOut);
    drawLetters(target);
    auxFill.setBlendMode(BlendMode.SrcOver);
  });
}

/** Images with see-through parts, or which don't fill the shape. */
function showsOnlyImages(context: DrawContext, node: DesignNode): boolean {
  const shown = node.type === 'TEXT' ? [] : node.fills.filter(({ visible }) => visible);
  // The length is asked because `every` holds for an empty list, which is also what a text gives.
  // One colour, or one image that covers the shape, is enough for the whole shape to cast.
  return shown.length > 0 && shown.every((paint) => paint.type === 'IMAGE' && !imageCovers(context, paint, node));
}

function drawImageShadow(context: DrawContext, node: DesignNode, effect: Effect): void {
  // A copy with full opacity, so a faint image casts as strong a shadow as a solid one. The node
  // itself stays unchanged.
  const strong: DesignNode = { ...node, fills: node.fills.map((paint) => ({ ...paint, opacity: 1 })) };
  const images = recordPicture(context.renderer.drawing, (canvas) => drawNodeFills({ ...context, canvas }, strong));
  drawShadowBehind(context, effect, images);
  images.delete();
}

/** Emoji have no outlines to be filled. */
function showsEmoji({ type, text }: DesignNode): boolean {
  return type === 'TEXT' && hasEmoji(text);
}

/** The shadow of whatever `draw` shows. It can't spread. */
function drawPictureShadow(
  context: DrawContext,
  node: DesignNode,
  { color, offset, radius, blendMode }: Effect,
  draw: (context: DrawContext, node: DesignNode) => void,
): void {
  const { renderer, canvas, graph } = context;
  const { drawing, filters } = renderer;
  const look = {
    blendMode: toDrawingBlendMode(drawing, blendMode),
    imageFilter: filters.dropShadow(offset.x, offset.y, blurSigma(radius), toDrawingColor(graph, color)),
  };
  // The filter works on the finished layer, so strokes that overlap cast one shadow together. The
  // offset is part of the filter, and the canvas isn't moved.
  renderer.withLayer(canvas, look, (inside) => draw({ ...context, canvas: inside }, node));
}
