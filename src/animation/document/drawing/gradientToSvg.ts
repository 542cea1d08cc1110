import type { GradientStop, Layer, LayerGradient } from '../project/AnimationProject';
import { escapeMarkup, numberText } from './markup';

/** The definition of a layer's gradient, stretched from the box it was made for to the layer's box. */
export function gradientToSvg(gradient: LayerGradient, id: string, pose: Layer): string {
  const element = `${gradient.type}Gradient`;
  const stretch = `scale(${stretchText(pose.width, gradient.width)} ${stretchText(pose.height, gradient.height)})`;
  const names = coordinateNames[gradient.type];
  const coordinates = names.map((name, k) => ` ${name}="${numberText(gradient.coordinates[k])}"`).join('');
  const transform = `${stretch} matrix(${gradient.matrix.map(numberText).join(' ')})`;
  const attributes = `id="${id}" gradientUnits="userSpaceOnUse" gradientTransform="${transform}" spreadMethod="${gradient.spread}"`;
  return `<${element} ${attributes}${coordinates}>${gradient.stops.map(stopToSvg).join('')}</${element}>`;
}

const coordinateNames = {
  linear: ['x1', 'y1', 'x2', 'y2'],
  radial: ['cx', 'cy', 'r', 'fx', 'fy', 'fr'],
};

function stretchText(length: number, madeFor: number): string {
  return numberText(madeFor > 1e-8 ? length / madeFor : 1);
}

function stopToSvg({ offset, color, opacity }: GradientStop): string {
  const alpha = color.length === 9 ? Number.parseInt(color.slice(7), 16) / 255 : 1;
  const paint = escapeMarkup(color.slice(0, 7));
  return `<stop offset="${numberText(offset)}" stop-color="${paint}" stop-opacity="${numberText(opacity * alpha)}"></stop>`;
}
