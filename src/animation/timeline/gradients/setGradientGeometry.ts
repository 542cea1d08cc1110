import type { LayerGradient } from '#animation/document';
import { clamp } from '#basics';
import { describeGradient, gradientScale } from './describeGradient';
import {
  gradientMatrixOnLayer,
  type LayerSize,
  setGradientMatrixOnLayer,
  solidSize,
  withGradientNumbers,
} from './gradientMatrixOnLayer';

/** Moves the gradient's centre to a place in percent of the layer. */
export function setGradientCenter(
  gradient: LayerGradient,
  layer: LayerSize,
  centerX: number,
  centerY: number,
): LayerGradient {
  const now = describeGradient(gradient, layer);
  const [width, height] = solidSize(layer);
  const [a, b, c, d, e, f] = gradientMatrixOnLayer(gradient, layer);
  const x = e + ((held(centerX, now.centerX) - now.centerX) / 100) * width;
  const y = f + ((held(centerY, now.centerY) - now.centerY) / 100) * height;
  return setGradientMatrixOnLayer(gradient, layer, [a, b, c, d, x, y]);
}

function held(center: number, now: number): number {
  return Number.isFinite(center) ? clamp(center, -1000, 1000) : now;
}

/** Turns the gradient about its centre until it points to `angle`, in degrees. */
export function setGradientAngle(gradient: LayerGradient, layer: LayerSize, angle: number): LayerGradient {
  if (!Number.isFinite(angle)) return gradient;
  const now = describeGradient(gradient, layer);
  const [width, height] = solidSize(layer);
  const [a, b, c, d, e, f] = gradientMatrixOnLayer(gradient, layer);
  const turn = ((clamp(angle, -360, 360) - now.angle) * Math.PI) / 180;
  const rotate = (x: number, y: number) => [
    Math.cos(turn) * x - Math.sin(turn) * y,
    Math.sin(turn) * x + Math.cos(turn) * y,
  ];
  const [x, y] = [(now.centerX / 100 - 0.5) * width, (now.centerY / 100 - 0.5) * height];
  const [turnedX, turnedY] = rotate(e - x, f - y);
  return setGradientMatrixOnLayer(gradient, layer, [...rotate(a, b), ...rotate(c, d), turnedX + x, turnedY + y]);
}

/** Gives a radial gradient a radius in percent of the layer's shorter side; its focus keeps its direction. */
export function setGradientRadius(gradient: LayerGradient, layer: LayerSize, radius: number): LayerGradient {
  const scale = gradientScale(gradientMatrixOnLayer(gradient, layer));
  if (gradient.type === 'linear' || scale <= leastSize || !Number.isFinite(radius)) return gradient;
  const [cx, cy, r, fx, fy, fr] = gradient.coordinates;
  const next = ((clamp(radius, 0, 1000) / 100) * Math.min(...solidSize(layer))) / scale;
  const growth = r > leastSize ? next / r : 0;
  const focus = [cx + (fx - cx) * growth, cy + (fy - cy) * growth, fr * growth];
  return withGradientNumbers(gradient, { coordinates: [cx, cy, next, ...focus] });
}

const leastSize = 1e-8;
