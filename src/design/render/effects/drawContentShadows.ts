import type { Canvas, SkPicture } from 'canvaskit-wasm';
import { castsWhatItHolds, type DesignNode, type Effect } from '#design/scene';
import { releasing } from '#platform/drawing';
import type { DrawContext } from '../core/DrawContext';
import { recordPicture } from '../core/recordPicture';
import { toDrawingBlendMode } from '../paints/blendModes';
import { toDrawingColor } from '../paints/resolvePaintColor';
import { blurSigma } from './blurs';

/** Draws a node, with the shadows of all that `draw` shows where the node has no ground of its own that would cast them. */
export function withContentShadows(context: DrawContext, node: DesignNode, draw: (context: DrawContext) => void): void {
  const { renderer, graph, options } = context;
  const shadows = node.effects.filter(({ visible, type }) => visible && type.endsWith('_SHADOW'));
  // Groups in groups would be drawn twice as often with each that casts a shadow.
  if (!shadows.length || !castsWhatItHolds(node) || options.isCasting) {
    draw(context);
    return;
  }
  const casting = { ...options, isCasting: true, showsLayoutGrids: false };
  const record = (canvas: Canvas) => draw({ renderer, graph, canvas, options: casting });
  releasing((own) => {
    const content = own(recordPicture(renderer.drawing, record));
    for (const each of shadows) if (each.type === 'DROP_SHADOW') drawShadowBehind(context, each, content);
    draw(context);
    for (const each of shadows) if (each.type === 'INNER_SHADOW') drawShadowInside(context, each, content);
  });
}

/** Cast by all that a picture shows. */
export function drawShadowBehind({ renderer, canvas, graph }: DrawContext, effect: Effect, content: SkPicture): void {
  const { drawing, filters } = renderer;
  const { offset, radius } = effect;
  const imageFilter = filters.dropShadow(offset.x, offset.y, blurSigma(radius), toDrawingColor(graph, effect.color));
  renderer.withLayer(canvas, { blendMode: toDrawingBlendMode(drawing, effect.blendMode) }, (layer) => {
    renderer.withLayer(layer, { imageFilter }, (inside) => inside.drawPicture(content));
    if (effect.showShadowBehindNode !== false) return;
    renderer.withLayer(layer, { blendMode: drawing.BlendMode.DstOut }, (inside) => inside.drawPicture(content));
  });
}

/** The blurred colour of all around the moved content, as far as it falls onto what is there. */
function drawShadowInside({ renderer, canvas, graph }: DrawContext, effect: Effect, content: SkPicture): void {
  const { drawing, filters } = renderer;
  const { offset, radius } = effect;
  const [left, top, right, bottom] = content.cullRect();
  const reach = 2 * radius;
  const surroundings = {
    bounds: [left - reach, top - reach, right + reach, bottom + reach],
    imageFilter: filters.blur(blurSigma(radius), drawing.TileMode.Decal),
  };
  const look = { bounds: content.cullRect(), blendMode: toDrawingBlendMode(drawing, effect.blendMode) };
  renderer.withLayer(canvas, look, (layer) => {
    renderer.withLayer(layer, surroundings, (inside) => {
      const { r, g, b, a } = toDrawingColor(graph, effect.color);
      inside.drawColorComponents(r, g, b, a);
      inside.translate(offset.x, offset.y);
      renderer.withLayer(inside, { blendMode: drawing.BlendMode.DstOut }, (hole) => hole.drawPicture(content));
    });
    renderer.maskLayer(layer, content);
  });
}
