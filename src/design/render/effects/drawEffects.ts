import type { Canvas } from 'canvaskit-wasm';
import { castsWhatItHolds, type DesignNode, type Effect, NODES_WITHOUT_SHADOWS } from '#design/scene';
import type { DrawContext } from '../core/DrawContext';
import { recordPicture } from '../core/recordPicture';
import { SceneChanges } from '../core/SceneChanges';
import { clipNodeShape } from '../shapes/NodeShape';
import { blurSigma } from './blurs';
import { casterBounds } from './drawCaster';
import { drawDropShadow } from './drawDropShadow';
import { drawInnerShadow } from './drawInnerShadow';
import { drawNoise } from './drawNoise';
import { noiseEffects } from './noiseEffects';

/** What shows below the node's own paint: its shadow, and the blurred ground that shines through it. */
export function drawEffectsBehind(context: DrawContext, node: DesignNode): void {
  for (const effect of node.effects) {
    if (!effect.visible) continue;
    if (effect.type === 'DROP_SHADOW' && !castsWhatItHolds(node)) drawDropShadow(context, node, effect);
    if (effect.type === 'BACKGROUND_BLUR') blurBackground(context, node, effect);
  }
}

export function drawEffectsInFront(context: DrawContext, node: DesignNode): void {
  for (const noise of noiseEffects(node)) drawNoise(context, node, noise);
  if (castsWhatItHolds(node)) return;
  for (const effect of node.effects) {
    if (effect.visible && effect.type === 'INNER_SHADOW') drawInnerShadow(context, node, effect);
  }
}

/** For a node that is drawn as one picture, before that is begun: within it, nothing lies below. */
export function blurBackgrounds(context: DrawContext, node: DesignNode): void {
  if (NODES_WITHOUT_SHADOWS.has(node.type)) return;
  for (const effect of node.effects) {
    if (effect.visible && effect.type === 'BACKGROUND_BLUR') blurBackground(context, node, effect);
  }
}

function blurBackground(context: DrawContext, node: DesignNode, { radius }: Effect): void {
  const { renderer, canvas, graph } = context;
  const changes = SceneChanges.of(graph);
  // A little further than the blur of one layer, since there may be glass below it.
  changes.reach = Math.max(changes.reach, 2 * radius);
  const { TileMode } = renderer.drawing;
  const blur = renderer.filters.blur(blurSigma(radius), TileMode.Clamp);
  const paint = new renderer.drawing.Paint();
  paint.setAlphaf(node.opacity);
  const draw = (inside: Canvas) => {
    clipNodeShape(renderer, inside, node);
    inside.saveLayer(paint, null, blur, 0, TileMode.Clamp);
    inside.restore();
  };
  const picture = recordPicture(renderer.drawing, draw, casterBounds(context, node));
  canvas.drawPicture(picture);
  picture.delete();
  paint.delete();
}
