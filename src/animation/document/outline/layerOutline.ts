import type { Layer, Subpath } from '../project/AnimationProject';
import { layerContourList } from '../project/projectLayers';
import type { BezierContour, Vector } from './BezierContour';

/** All contours of a layer as it is posed, around the centre of its box, before their corners are rounded. */
export function layerContours(pose: Layer): BezierContour[] {
  if (pose.kind !== 'path' || !pose.subpaths?.length || pose.compositionId) return [layerOutline(pose)];
  const scale = pointScale(pose);
  return layerContourList(pose).map((contour) => scaledContour(contour, scale));
}

/** The outline of the layer's kind; of a path only the first contour. */
export function layerOutline(pose: Layer): BezierContour {
  const halfWidth = positive(pose.width) / 2;
  const halfHeight = positive(pose.height) / 2;
  if (pose.compositionId) return polygonContour(boxCorners(halfWidth, halfHeight));
  if (pose.kind === 'ellipse') return ellipseContour(halfWidth, halfHeight);
  if (pose.kind === 'rectangle') return rectangleContour(pose, halfWidth, halfHeight);
  if ((pose.kind === 'path' || pose.kind === 'polygon') && pose.points.length) {
    const closed = pose.kind === 'polygon' || pose.closed;
    return scaledContour({ points: pose.points, closed }, pointScale(pose));
  }
  return { ...polygonContour(regularCorners(pose, halfWidth, halfHeight)), c: pose.kind !== 'path' || pose.closed };
}

/** The corner radius that fits into the layer's box, in pixels. */
export function cornerRadiusLimit(layer: Layer): number {
  return Math.min(positive(layer.cornerRadius), positive(layer.width) / 2, positive(layer.height) / 2);
}

/** The handle of a quarter circle drawn as one cubic, as a part of its radius. */
const kappa = 0.5522847498307936;

const starInnerRadius = 0.44;

const mostCorners = 256;

const none: Vector = [0, 0];

function positive(length: number): number {
  return Number.isFinite(length) && length > 0 ? length : 0;
}

function polygonContour(v: Vector[]): BezierContour {
  return { v, i: v.map(() => none), o: v.map(() => none), c: true };
}

function boxCorners(a: number, b: number): Vector[] {
  return [
    [-a, -b],
    [a, -b],
    [a, b],
    [-a, b],
  ];
}

function ellipseContour(a: number, b: number): BezierContour {
  const v: Vector[] = [
    [0, -b],
    [a, 0],
    [0, b],
    [-a, 0],
  ];
  const o: Vector[] = [
    [kappa * a, 0],
    [0, kappa * b],
    [-kappa * a, 0],
    [0, -kappa * b],
  ];
  return { v, i: o.map(([x, y]) => [-x, -y]), o, c: true };
}

/** Two vertices to a rounded corner. A keyed radius keeps them while it is 0, so that their number never changes in an animation. */
function rectangleContour(pose: Layer, a: number, b: number): BezierContour {
  const r = cornerRadiusLimit(pose);
  if (r <= 0 && !pose.tracks.cornerRadius?.length) return polygonContour(boxCorners(a, b));
  const k = kappa * r;
  return {
    v: [
      [-a + r, -b],
      [a - r, -b],
      [a, -b + r],
      [a, b - r],
      [a - r, b],
      [-a + r, b],
      [-a, b - r],
      [-a, -b + r],
    ],
    i: [[-k, 0], none, [0, -k], none, [k, 0], none, [0, k], none],
    o: [none, [k, 0], none, [0, k], none, [-k, 0], none, [0, -k]],
    c: true,
  };
}

/** Corners on an ellipse, clockwise from the top; every other one of a star lies further in. */
function regularCorners(pose: Layer, a: number, b: number): Vector[] {
  const count = Math.min(mostCorners, cornerCount(pose));
  return Array.from({ length: count }, (_, corner) => {
    const angle = (corner * 2 * Math.PI) / count - Math.PI / 2;
    const reach = pose.kind === 'star' && corner % 2 ? starInnerRadius : 1;
    return [Math.cos(angle) * a * reach, Math.sin(angle) * b * reach];
  });
}

function cornerCount({ kind, sides }: Layer): number {
  if (kind === 'star') return 2 * Math.max(3, Math.round(sides || 5));
  if (kind === 'polygon') return Math.max(3, Math.round(sides || 6));
  return 3;
}

/** How much the stored points grow on each axis, so that all contours together fill the layer's box. */
function pointScale(pose: Layer): Vector {
  const points = layerContourList(pose).flatMap((contour) => contour.points);
  return [
    axisScale(
      points.map((point) => point.x),
      positive(pose.width),
    ),
    axisScale(
      points.map((point) => point.y),
      positive(pose.height),
    ),
  ];
}

function axisScale(values: number[], length: number): number {
  let low = Number.POSITIVE_INFINITY;
  let high = Number.NEGATIVE_INFINITY;
  for (const value of values) {
    low = Math.min(low, value);
    high = Math.max(high, value);
  }
  return high - low > 1e-8 ? length / (high - low) : 1;
}

function scaledContour({ points, closed }: Subpath, [scaleX, scaleY]: Vector): BezierContour {
  return {
    v: points.map(({ x, y }) => [x * scaleX, y * scaleY]),
    i: points.map(({ inX = 0, inY = 0 }) => [inX * scaleX, inY * scaleY]),
    o: points.map(({ outX = 0, outY = 0 }) => [outX * scaleX, outY * scaleY]),
    c: closed,
  };
}
