import {
  type BezierContour,
  type Box,
  boxContour,
  ellipseContour,
  polygonContour,
  roundedBoxContour,
  type Subpath,
  type Vector,
} from '#basics';
import { stretchFactor } from '../drawing/stretchFactor';
import type { Layer } from '../project/AnimationProject';
import { layerContourList } from '../project/projectLayers';

/** All contours of a layer as it is posed, around the centre of its box, before the corners of paths, polygons and stars are rounded. */
export function layerContours(pose: Layer): BezierContour[] {
  if (pose.kind !== 'path' || !pose.subpaths?.length || pose.compositionId) return [layerOutline(pose)];
  const scale = pointScale(pose);
  return layerContourList(pose).map((contour) => scaledContour(contour, scale));
}

/** The outline of the layer's kind; of a path only the first contour. */
export function layerOutline(pose: Layer): BezierContour {
  const box = layerBox(pose);
  if (pose.compositionId) return boxContour(box);
  if (pose.kind === 'ellipse') return ellipseContour(box.maxX, box.maxY);
  if (pose.kind === 'rectangle') return rectangleContour(pose, box);
  const closed = pose.kind !== 'path' || pose.closed;
  if ((pose.kind === 'path' || pose.kind === 'polygon') && pose.points.length)
    return scaledContour({ points: pose.points, closed }, pointScale(pose));
  return { ...polygonContour(regularCorners(pose, box)), c: closed };
}

/** The layer's own box, around its centre. */
export function layerBox(layer: Pick<Layer, 'width' | 'height'>): Box {
  const [maxX, maxY] = [positive(layer.width) / 2, positive(layer.height) / 2];
  return { minX: -maxX, minY: -maxY, maxX, maxY };
}

/** The corner radius that fits into the layer's box, in pixels. */
export function cornerRadiusLimit(layer: Layer): number {
  const { maxX, maxY } = layerBox(layer);
  return Math.min(positive(layer.cornerRadius), maxX, maxY);
}

/** Whether the layer's keys may give it corners on some frames only; then its contours keep the vertices of round corners on all. */
export function cornerRoundingForced({ cornerRadius, tracks }: Layer): boolean {
  if (tracks.cornerRadius?.length) return true;
  return cornerRadius > 0 && Boolean(tracks.width?.length || tracks.height?.length);
}

/** A stored contour as it is drawn, grown by a factor on each axis. */
export function scaledContour({ points, closed }: Subpath, [scaleX, scaleY]: Vector): BezierContour {
  return {
    v: points.map(({ x, y }) => [x * scaleX, y * scaleY]),
    i: points.map(({ inX = 0, inY = 0 }) => [inX * scaleX, inY * scaleY]),
    o: points.map(({ outX = 0, outY = 0 }) => [outX * scaleX, outY * scaleY]),
    c: closed,
  };
}

/** The width and height that the vertices of all contours together take up, without what curves add. */
export function pointSpan(contours: readonly Pick<Subpath, 'points'>[]): Vector {
  let [minX, minY, maxX, maxY] = [Infinity, Infinity, -Infinity, -Infinity];
  for (const { points } of contours)
    for (const { x, y } of points) {
      minX = Math.min(minX, x);
      minY = Math.min(minY, y);
      maxX = Math.max(maxX, x);
      maxY = Math.max(maxY, y);
    }
  return [maxX - minX, maxY - minY];
}

const starInnerRadius = 0.44;

const mostCorners = 256;

function positive(length: number): number {
  return Number.isFinite(length) && length > 0 ? length : 0;
}

function rectangleContour(pose: Layer, box: Box): BezierContour {
  const radius = cornerRadiusLimit(pose);
  return radius > 0 || cornerRoundingForced(pose) ? roundedBoxContour(box, radius) : boxContour(box);
}

/** How much the stored points grow on each axis, so that all contours together fill the layer's box. */
function pointScale(pose: Layer): Vector {
  const [width, height] = pointSpan(layerContourList(pose));
  return [stretchFactor(positive(pose.width), width), stretchFactor(positive(pose.height), height)];
}

/** Corners on an ellipse, clockwise from the top; every other one of a star lies further in. */
function regularCorners(pose: Layer, { maxX, maxY }: Box): Vector[] {
  const count = Math.min(mostCorners, cornerCount(pose));
  return Array.from({ length: count }, (_, corner) => {
    const angle = (corner * 2 * Math.PI) / count - Math.PI / 2;
    const reach = pose.kind === 'star' && corner % 2 ? starInnerRadius : 1;
    return [Math.cos(angle) * maxX * reach, Math.sin(angle) * maxY * reach];
  });
}

function cornerCount({ kind, sides }: Layer): number {
  if (kind === 'star') return 2 * Math.max(3, Math.round(sides || 5));
  if (kind === 'polygon') return Math.max(3, Math.round(sides || 6));
  return 3;
}
