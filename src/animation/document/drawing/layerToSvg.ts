import { clamp } from '#basics';
import { layerTransformAttribute } from '../outline/layerTransform';
import type { Layer } from '../project/AnimationProject';
import type { SceneNode } from './evaluateScene';
import { layerDrawing } from './layerDrawing';
import { markupNumber } from './markup';
import type { Wrapping } from './nestMarkup';

/** The markup of one layer and of all that it shows. Its ids begin with `prefix`; the same node and prefix give the same text. */
export function layerToSvg(node: SceneNode, prefix: string): string {
  const layers = (node.children ?? []).map((child, k) => layerToSvg(child, `${prefix}-c${k}`));
  return placedMarkup(node.pose, layerDrawing(node, prefix), layers.join(''));
}

/** A layer's drawing at its place, around the layers of the composition that it shows. */
export function placedMarkup(pose: Layer, { defs, before, after }: Required<Wrapping>, layers = ''): string {
  const group = `<g transform="${layerTransformAttribute(pose)}" opacity="${opacityText(pose)}">`;
  return `${defs && `<defs>${defs}</defs>`}${group}${before}${layers}${after}</g>`;
}

export function opacityText({ opacity }: Layer): string {
  return markupNumber(clamp(opacity / 100, 0, 1));
}
