/*
 * Writes a gradient as one SVG definition whose id a fill or stroke can refer to. Coordinates and
 * stops keep the gradient's own numbers; the change of size goes into `gradientTransform` alone.
 */
import { validateLayerGradient } from '../checks/validateLayerGradient';
import type { GradientStop, Layer, LayerGradient } from '../project/AnimationProject';
import { escapeMarkup, markupNumber } from './markup';
import { stretchFactor } from './stretchFactor';

/** The definition of a layer's gradient, stretched from the box it was made for to the layer's box. */
export function gradientToSvg(gradient: LayerGradient, id: string, pose: Pick<Layer, 'width' | 'height'>): string {
  validateLayerGradient(gradient);
  const element = `${gradient.type}Gradient`;
  const stretch = [stretchFactor(pose.width, gradient.width), stretchFactor(pose.height, gradient.height)];
  const names = coordinateNames[gradient.type];
  const coordinates = names.map((name, k) => ` ${name}="${markupNumber(gradient.coordinates[k])}"`).join('');
  // The rightmost transform acts first: the matrix works in the box the gradient was made for,
  // then the scale stretches the result to the layer.
  const transform = `scale(${numbers(stretch)}) matrix(${numbers(gradient.matrix)})`;
  const attributes = `id="${id}" gradientUnits="userSpaceOnUse" gradientTransform="${transform}" spreadMethod="${gradient.spread}"`;
  return `<${element} ${attributes}${coordinates}>${gradient.stops.map(stopToSvg).join('')}</${element}>`;
}

/**
 * In the order of `coordinates`, since names and numbers are paired by index.
 */
const coordinateNames = {
  linear: ['x1', 'y1', 'x2', 'y2'],
  radial: ['cx', 'cy', 'r', 'fx', 'fy', 'fr'],
};

function numbers(values: readonly number[]): string {
  return values.map(markupNumber).join(' ');
}

function stopToSvg({ offset, color, opacity }: GradientStop): string {
  // Nine characters are `#rrggbbaa`. An ending of `80` is 128 / 255 ≈ 0.502, so an opacity of 0.5
  // comes out as about 0.251.
  const alpha = color.length === 9 ? Number.parseInt(color.slice(7), 16) / 255 : 1;
  const paint = escapeMarkup(color.slice(0, 7));
  return `<stop offset="${markupNumber(offset)}" stop-color="${paint}" stop-opacity="${markupNumber(opacity * alpha)}"></stop>`;
}
