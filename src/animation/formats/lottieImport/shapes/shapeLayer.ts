/*
 * Builds a path, ellipse or rectangle layer from one shape. Stars and free paths become fixed
 * contours, while sizes and corner radii are read as properties that may have keys. The position
 * is left at zero here, and hasMiddle tells which shapes have one to be added.
 */
import { contourFields, createLayer, type Layer } from '#animation/document';
import { isRecord, sameJson } from '#basics';
import type { LottieRecord } from '../file/lottieValues';
import { isKeyed, readLottieProperty } from '../keys/readLottieProperty';
import { staticValue } from '../keys/staticValue';
import { withValues } from '../keys/withValues';
import type { LottieScope } from '../LottieReading';
import { readLottieContour } from './readLottieContour';
import { starContour } from './starContour';

/** One shape as a layer without its position and paint. */
export function shapeLayer(scope: LottieScope, shape: LottieRecord): Layer {
  const { reading, target } = scope;
  const plain = { x: 0, y: 0, cornerRadius: 0 };
  if (shape.ty === 'sr') {
    const contour = starContour(shape);
    // Counted here because starContour has no scope; for a free path readLottieContour does it.
    reading.count('points', contour.points.length);
    return createLayer('path', target, { ...plain, ...contourFields([contour]) });
  }
  if (shape.ty === 'sh') {
    // Keys that all hold the same path count as a resting path. Anything else is left to
    // staticValue.
    const path = unchangingPath(shape.ks) ?? staticValue(shape.ks, 'геометрии контура');
    const contour = readLottieContour(scope, path, shape.closed === true);
    return createLayer('path', target, { ...plain, ...contourFields([contour]) });
  }
  const size = [readLottieProperty(scope, shape.s, 0, 0), readLottieProperty(scope, shape.s, 1, 0)];
  if (shape.ty === 'el') return withValues(createLayer('ellipse', target, plain), ['width', 'height'], size);
  const radius = readLottieProperty(scope, shape.r, 0, 0);
  // Names and values pair up by position, so both lists must keep the same order.
  return withValues(createLayer('rectangle', target, plain), ['width', 'height', 'cornerRadius'], [...size, radius]);
}

/** Whether the shape is drawn around a position of its own. */
export function hasMiddle({ ty }: LottieRecord): boolean {
  return ty !== 'sh';
}

/** The path that all keys of a property have; nothing when it has no keys, or they differ. */
function unchangingPath(property: unknown): unknown {
  if (!isRecord(property) || typeof property.x === 'string' || !isKeyed(property) || !Array.isArray(property.k))
    return undefined;
  // A key may lack its start or its end, so only those present are compared. Without any, first is
  // undefined and the caller falls back to staticValue.
  const [first, ...others] = property.k
    .filter(isRecord)
    .flatMap(({ s, e }) => [s, e])
    .filter((path) => path !== undefined);
  if (!others.every((path) => sameJson(path, first))) return undefined;
  // A key may wrap its path in a list, of which the first entry is the path.
  return Array.isArray(first) ? first[0] : first;
}
