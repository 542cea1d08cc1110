import type { LayerGradient } from '#animation/document';
import { clamp, invertAffine, joinAffines, rotation, scaling, translation } from '#basics';
import { describeGradient, gradientScale, ownPlace, placeOnLayer } from './describeGradient';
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

/**
 * Turns the gradient about its centre until it points to `angle`, in degrees. A radial one keeps its size, while the way and the bands of a linear one
 * take the same share of the layer as before.
 */
export function setGradientAngle(gradient: LayerGradient, layer: LayerSize, angle: number): LayerGradient {
  const [dx, dy, sideX, sideY, x, y] = placeOnLayer(gradient, layer);
  if (!Number.isFinite(angle) || (!dx && !dy)) return gradient;
  const next = clamp(angle, -360, 360);
  const [width, height] = solidSize(layer);
  /** How far the layer reaches in a direction. */
  const reach = (toX: number, toY: number) => Math.abs(toX) * width + Math.abs(toY) * height;
  const lengthAt = (degrees: number, oldX: number, oldY: number) => {
    const [newX, newY] = rotation(degrees);
    return ((oldX ** 2 + oldY ** 2) * reach(newX, newY)) / reach(oldX, oldY);
  };
  const turned =
    gradient.type === 'linear'
      ? [rotation(next), scaling(lengthAt(next, dx, dy), lengthAt(next + 90, sideX, sideY))]
      : [rotation(next - describeGradient(gradient, layer).angle), [dx, dy, sideX, sideY, 0, 0]];
  const matrix = [translation(x, y), ...turned, invertAffine(ownPlace(gradient))].reduce(joinAffines);
  return setGradientMatrixOnLayer(gradient, layer, matrix);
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
