/*
 * Converts between a gradient's transform and the points by which it is edited in its node. The
 * transform leads from the node's box, as fractions of its size, to the gradient's unit square, so
 * points are found through its inverse. A drag goes the other way: it computes the current
 * handles, moves one of them and builds a new transform from the result. Drags that would leave
 * nothing to invert give back the old transform.
 */
import { clamp } from '#basics';
import { applyAffine, applyInverseAffine, invertAffine } from '../geometry/affineTransforms';
import type { Point } from '../geometry/Point';
import type { AffineTransform } from '../paints/Paint';
import { type GradientType, linearGradientTransformForBox, radialGradientTransform } from './gradientTransforms';

/** A linear gradient has the first two, the others have the rest. */
export type GradientHandle = 'start' | 'end' | 'center' | 'radius-x' | 'radius-y';

/** Where a gradient's handles lie in its node. For gradients around a centre, `start` is that centre and `end` the first radius. */
export interface GradientHandlePoints {
  readonly start: Point;
  readonly end: Point;
  readonly center: Point;
  /**
   * Missing for linear gradients, which is how dragGradientHandle tells them from the others.
   */
  readonly radiusY?: Point;
}

export function gradientHandlePoints(
  type: GradientType,
  transform: AffineTransform,
  width: number,
  height: number,
): GradientHandlePoints {
  const at = (x: number, y: number) => fromGradient(transform, width, height, { x, y });
  // In the unit square a linear gradient runs from (0, 0.5) to (1, 0.5); the others have their
  // centre at (0.5, 0.5) and a radius of 0.5, so this end serves both.
  const end = at(1, 0.5);
  if (type !== 'GRADIENT_LINEAR') {
    const center = at(0.5, 0.5);
    return { start: center, end, center, radiusY: at(0.5, 1) };
  }
  const start = at(0, 0.5);
  return { start, end, center: { x: (start.x + end.x) / 2, y: (start.y + end.y) / 2 } };
}

/** Where a colour stop lies in the node. */
export function gradientStopPoint(
  type: GradientType,
  transform: AffineTransform,
  width: number,
  height: number,
  position: number,
): Point {
  if (type === 'GRADIENT_ANGULAR') {
    // Position 0.25 is a quarter turn and gives (0.5, 1), the same point as the `radiusY` handle.
    const angle = position * 2 * Math.PI;
    const onCircle = { x: 0.5 + 0.5 * Math.cos(angle), y: 0.5 + 0.5 * Math.sin(angle) };
    return fromGradient(transform, width, height, onCircle);
  }
  const { start, end } = gradientHandlePoints(type, transform, width, height);
  return { x: start.x + (end.x - start.x) * position, y: start.y + (end.y - start.y) * position };
}

/** The position that a colour stop has at a point of the node. */
export function gradientPositionAt(
  type: GradientType,
  transform: AffineTransform,
  width: number,
  height: number,
  point: Point,
): number {
  if (type === 'GRADIENT_ANGULAR') {
    if (!(width > 0 && height > 0)) return 0;
    const { x, y } = applyAffine(transform, { x: point.x / width, y: point.y / height });
    const turn = Math.atan2(y - 0.5, x - 0.5) / (2 * Math.PI);
    // atan2 gives half a turn either way, so -0.25 becomes 0.75.
    return turn < 0 ? turn + 1 : turn;
  }
  const { start, end } = gradientHandlePoints(type, transform, width, height);
  const along = { x: end.x - start.x, y: end.y - start.y };
  const squared = along.x ** 2 + along.y ** 2;
  // When both ends coincide there is no direction to measure along, and dividing would fail.
  if (squared < 1e-12) return 0;
  // The point is projected onto the line: from (0, 0) to (100, 0), the point (30, 40) gives 3000 /
  // 10000 = 0.3.
  const reached = ((point.x - start.x) * along.x + (point.y - start.y) * along.y) / squared;
  return clamp(reached, 0, 1);
}

/** The transform after a handle was dragged to a point of the node. With `snap` the gradient turns in steps of 15 degrees. */
export function dragGradientHandle(
  type: GradientType,
  transform: AffineTransform,
  width: number,
  height: number,
  handle: GradientHandle,
  point: Point,
  snap = false,
): AffineTransform {
  if (!(width > 0 && height > 0)) return transform;
  const handles = gradientHandlePoints(type, transform, width, height);
  // Snapping and lengths are worked out in the node's units, and only finished points become
  // fractions, since angles would be distorted in a box that isn't square.
  const inBox = ({ x, y }: Point) => ({ x: x / width, y: y / height });
  if (handle === 'center') {
    const moved = inBox({ x: point.x - handles.center.x, y: point.y - handles.center.y });
    const { m00, m01, m02, m10, m11, m12 } = transform;
    // Shifting the offsets against the move gives the moved point the gradient coordinates that
    // the old one had; direction and size stay.
    return {
      ...transform,
      m02: m02 - (m00 * moved.x + m01 * moved.y),
      m12: m12 - (m10 * moved.x + m11 * moved.y),
    };
  }
  if (!handles.radiusY) {
    const start = handle === 'start' ? snapToAngleStep(handles.end, point, snap) : handles.start;
    const end = handle === 'start' ? handles.end : snapToAngleStep(handles.start, point, snap);
    if (Math.hypot(end.x - start.x, end.y - start.y) < 0.001) return transform;
    return linearGradientTransformForBox(inBox(start), inBox(end), width, height, widthRatio(transform, width, height));
  }
  const { center } = handles;
  const dragged = snapToAngleStep(center, point, snap);
  const radiusX = handle === 'radius-y' ? handles.end : dragged;
  // Dragging the first radius turns the second by the same angle and keeps its length; dragging
  // the second leaves the first alone.
  const radiusY =
    handle === 'radius-y'
      ? dragged
      : turnedAbout(center, handles.radiusY, angleTo(center, dragged) - angleTo(center, handles.end));
  // This is the cross product of the radii, near zero when one has no length or both lie on one
  // line.
  const area = (radiusX.x - center.x) * (radiusY.y - center.y) - (radiusX.y - center.y) * (radiusY.x - center.x);
  return Math.abs(area) < 1e-6 ? transform : radialGradientTransform(inBox(center), inBox(radiusX), inBox(radiusY));
}

/** The point itself or, with `snap`, turned about the anchor to the nearest multiple of 15 degrees. */
export function snapToAngleStep(anchor: Point, point: Point, snap: boolean): Point {
  if (!snap) return point;
  const step = Math.PI / 12;
  // At 52 degrees, 52 / 15 rounds to 3 steps, so the point goes to 45 degrees at its old distance.
  const angle = Math.round(angleTo(anchor, point) / step) * step;
  const distance = Math.hypot(point.x - anchor.x, point.y - anchor.y);
  return { x: anchor.x + distance * Math.cos(angle), y: anchor.y + distance * Math.sin(angle) };
}

/** How wide a linear gradient is for its length, which dragging its ends keeps. */
function widthRatio(transform: AffineTransform, width: number, height: number): number {
  // The columns of the inverse are the gradient's two axes in the box; scaled by the node's size,
  // their lengths can be compared.
  const { m00, m01, m10, m11 } = invertAffine(transform);
  const length = Math.hypot(m00 * width, m10 * height);
  return length > 1e-9 ? Math.hypot(m01 * width, m11 * height) / length : height / width;
}

function fromGradient(transform: AffineTransform, width: number, height: number, point: Point): Point {
  const { x, y } = applyInverseAffine(transform, point);
  return { x: x * width, y: y * height };
}

function angleTo(from: Point, to: Point): number {
  return Math.atan2(to.y - from.y, to.x - from.x);
}

function turnedAbout(center: Point, point: Point, angle: number): Point {
  const [x, y] = [point.x - center.x, point.y - center.y];
  const [cos, sin] = [Math.cos(angle), Math.sin(angle)];
  return { x: center.x + x * cos - y * sin, y: center.y + x * sin + y * cos };
}
