import { layerPathData } from '../outline/layerPathData';
import { layerTransformAttribute } from '../outline/layerTransform';
import type { Composition, Layer } from '../project/AnimationProject';
import type { SceneNode } from './evaluateScene';
import { gradientToSvg } from './gradientToSvg';
import { escapeMarkup, numberText, safePaintColor } from './markup';

/** The markup of one layer and of all that it shows. Its ids begin with `prefix`; the same node and prefix give the same text. */
export function layerToSvg(node: SceneNode, prefix: string): string {
  const { pose } = node;
  const { defs, content } = node.source ? instanceToSvg(node, node.source, prefix) : shapeToSvg(pose, prefix);
  const opacity = Math.min(1, Math.max(0, pose.opacity / 100));
  const group = `<g transform="${layerTransformAttribute(pose)}" opacity="${numberText(opacity)}">${content}</g>`;
  return defs ? `<defs>${defs}</defs>${group}` : group;
}

interface LayerMarkup {
  defs: string;
  content: string;
}

function shapeToSvg(pose: Layer, prefix: string): LayerMarkup {
  const fill = paintToSvg(pose, 'fill', prefix);
  const stroke = paintToSvg(pose, 'stroke', prefix);
  const attributes = [
    `d="${layerPathData(pose)}"`,
    `fill="${fill.content}"`,
    `fill-rule="${pose.fillRule === 'evenodd' ? 'evenodd' : 'nonzero'}"`,
    `stroke="${stroke.content}"`,
    `stroke-width="${numberText(Math.max(0, pose.strokeWidth))}"`,
    `stroke-linecap="${pose.strokeLinecap ?? 'round'}"`,
    `stroke-linejoin="${pose.strokeLinejoin ?? 'round'}"`,
    `stroke-miterlimit="${numberText(pose.strokeMiterlimit ?? 4)}"`,
  ];
  return { defs: fill.defs + stroke.defs, content: `<path ${attributes.join(' ')}></path>` };
}

function paintToSvg(pose: Layer, slot: 'fill' | 'stroke', prefix: string): LayerMarkup {
  const gradient = slot === 'fill' ? pose.fillGradient : pose.strokeGradient;
  if (!gradient) return { defs: '', content: escapeMarkup(safePaintColor(pose[slot])) };
  const id = `${idText(prefix)}-${slot}-gradient`;
  return { defs: gradientToSvg(gradient, id, pose), content: `url(#${id})` };
}

function instanceToSvg({ pose, children }: SceneNode, source: Composition, prefix: string): LayerMarkup {
  const [width, height] = [numberText(source.width), numberText(source.height)];
  const [boxWidth, boxHeight] = [Math.max(0, pose.width), Math.max(0, pose.height)];
  const box = `x="${numberText(-boxWidth / 2)}" y="${numberText(-boxHeight / 2)}" width="${numberText(boxWidth)}" height="${numberText(boxHeight)}"`;
  const background = backgroundToSvg(source.background, width, height);
  const layers = children?.map((child, k) => layerToSvg(child, `${prefix}-c${k}`)).join('');
  const content = `<svg ${box} viewBox="0 0 ${width} ${height}" preserveAspectRatio="none" overflow="hidden">${children ? background + layers : ''}</svg>`;
  return { defs: '', content };
}

/** A rectangle in the composition's background, or nothing when it has none. */
export function backgroundToSvg(background: string, width: string, height: string): string {
  if (background === 'transparent' || background === 'none') return '';
  const fill = escapeMarkup(safePaintColor(background));
  return `<rect width="${width}" height="${height}" fill="${fill}"></rect>`;
}

function idText(prefix: string): string {
  return prefix.replace(/[^\w-]/g, '_');
}
