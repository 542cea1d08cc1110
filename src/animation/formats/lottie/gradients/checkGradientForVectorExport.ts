/*
 * Tests a gradient in a fixed order and turns the first fault thrown into a list with one text.
 * Later tests rely on earlier ones: the radial tests run only once the matrix is known to be
 * invertible and the box to stay positive at its keys.
 */
import {
  type AnimatableProperty,
  type Layer,
  type LayerGradient,
  restValue,
  validateLayerGradient,
} from '#animation/document';
import { invertAffine, isSimilarityMatrix, tolerance } from '#basics';
import { gradientMatrixAt, hasOwnSize } from './gradientMatrixAt';
import { singleStopOf } from './singleStopOf';
import { withoutFocalRadius } from './withoutFocalRadius';

/** Why Lottie can't show the gradient as the studio draws it; empty when it can. */
export function checkGradientForVectorExport(layer: Layer, gradient: LayerGradient, kind: 'fill' | 'stroke'): string[] {
  try {
    checkGradient(layer, gradient, kind);
    return [];
  } catch (error) {
    return [error instanceof Error && error.message ? error.message : 'Invalid SVG gradient.'];
  }
}

function checkGradient(layer: Layer, stored: LayerGradient, kind: 'fill' | 'stroke'): void {
  validateLayerGradient(stored);
  const gradient = withoutFocalRadius(stored);
  // A gradient that comes down to one stop is painted as a plain colour, so its matrix, box and
  // focal point no longer matter.
  if (singleStopOf(gradient)) return;
  // Called only for its error on a singular matrix; the result is dropped.
  invertAffine(gradient.matrix);
  // The matrix is scaled by the side over the gradient's own size, so a side of 0 would leave
  // nothing to invert.
  for (const side of ['width', 'height'] as const)
    if (hasOwnSize(gradient, side) && valuesOf(layer, side).some((value) => value <= 0))
      throw new Error(`SVG gradient ${side} must stay positive during the animation.`);
  if (gradient.type === 'linear') return;
  const [x, y, radius, focalX, focalY] = gradient.coordinates;
  // On the circle itself, the divisor with which periods are worked out would be 0.
  if (Math.hypot(focalX - x, focalY - y) >= radius * (1 - tolerance))
    throw new Error(
      'SVG radial gradient focal point at or outside its circle cannot be represented by native Lottie without changing its appearance.',
    );
  // An ellipse is made by stretching the painted group, which would stretch the stroke's width as
  // well. Time 0 stands for all times, since the box doesn't vary here.
  if (kind === 'stroke' && (hasVaryingBox(layer) || !isSimilarityMatrix(gradientMatrixAt(layer, gradient, 0))))
    throw new Error(
      'Elliptical, sheared or size-animated SVG radial gradient stroke requires conversion to a filled outline.',
    );
}

/** Whether the box that a gradient grows with changes. */
export function hasVaryingBox(layer: Layer): boolean {
  // Keys that all hold the same value count as rest.
  return (['width', 'height'] as const).some((side) => new Set(valuesOf(layer, side)).size > 1);
}

function valuesOf(layer: Layer, property: AnimatableProperty): number[] {
  const track = layer.tracks[property];
  return track?.length ? track.map(({ value }) => value) : [restValue(layer, property)];
}
