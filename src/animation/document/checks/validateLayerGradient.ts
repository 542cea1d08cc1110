import { hasOnlyFields, isNumberWithin, isRecord } from '#basics';
import type { LayerGradient } from '../project/AnimationProject';

/** Checks a gradient. Gradients never change in place, so each has to pass only once. */
export function validateLayerGradient(gradient: unknown): void {
  if (isRecord(gradient) && passedGradients.has(gradient)) return;
  if (!isGradientRecord(gradient)) throw new Error('Invalid SVG gradient.');
  let reached = 0;
  for (const stop of gradient.stops) {
    if (!isStopFrom(reached, stop)) throw new Error('Invalid SVG gradient stop.');
    reached = stop.offset;
  }
  const [, , radius, , , focalRadius] = gradient.coordinates;
  if (gradient.type === 'radial' && (radius < 0 || focalRadius < 0)) throw new Error('Invalid radial gradient radius.');
  passedGradients.add(gradient);
}

const passedGradients = new WeakSet<object>();

/** The stops are still to be checked. */
function isGradientRecord(value: unknown): value is LayerGradient {
  return (
    isRecord(value) &&
    hasOnlyFields(value, gradientFields) &&
    (value.type === 'linear' || value.type === 'radial') &&
    spreads.has(value.spread) &&
    areCoordinates(value.coordinates, value.type === 'linear' ? 4 : 6) &&
    areCoordinates(value.matrix, 6) &&
    isNumberWithin(value.width, 0, 32_768) &&
    isNumberWithin(value.height, 0, 32_768) &&
    Array.isArray(value.stops) &&
    value.stops.length <= 2048
  );
}

const gradientFields = new Set(['type', 'coordinates', 'matrix', 'width', 'height', 'spread', 'stops']);
const spreads = new Set<unknown>(['pad', 'reflect', 'repeat']);

function areCoordinates(value: unknown, count: number): boolean {
  return Array.isArray(value) && value.length === count && value.every((each) => isNumberWithin(each, -1e5, 1e5));
}

function isStopFrom(offset: number, stop: unknown): boolean {
  return (
    isRecord(stop) &&
    hasOnlyFields(stop, stopFields) &&
    isNumberWithin(stop.offset, offset, 1) &&
    isNumberWithin(stop.opacity, 0, 1) &&
    typeof stop.color === 'string' &&
    /^#(?:[\da-f]{6}|[\da-f]{8})$/i.test(stop.color)
  );
}

const stopFields = new Set(['offset', 'color', 'opacity']);
