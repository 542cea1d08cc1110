import type { LayerGradient } from '#animation/document';
import { tolerance } from '#basics';
import { singleStopOf } from './singleStopOf';

/** The same picture by a gradient that begins at a point: what lay within the focal circle becomes part of the first stop. */
export function withoutFocalRadius(gradient: LayerGradient): LayerGradient {
  const [x, y, radius, focalX, focalY, focalRadius] = gradient.coordinates;
  if (gradient.type !== 'radial' || focalRadius === 0 || singleStopOf(gradient)) return gradient;
  const isContained =
    focalRadius < radius * (1 - tolerance) &&
    Math.hypot(focalX - x, focalY - y) < (radius - focalRadius) * (1 - tolerance);
  if (gradient.spread !== 'pad' || !isContained)
    throw new Error(
      'SVG radial gradient with a repeating or non-contained focal circle requires a different vector representation.',
    );
  const hidden = focalRadius / radius;
  const shift = focalRadius / (radius - focalRadius);
  return {
    ...gradient,
    coordinates: [x, y, radius, focalX + (focalX - x) * shift, focalY + (focalY - y) * shift, 0],
    stops: gradient.stops.map((stop) => ({ ...stop, offset: hidden + (1 - hidden) * stop.offset })),
  };
}
