import type { PathPoint } from '#basics';

/** The point of a contour with tangents along the way from its neighbour before to the one after, a third as long as the way to each. */
export function smoothPoint(points: readonly PathPoint[], index: number, closed: boolean): PathPoint {
  const point = points[index];
  const neighbour = (step: 1 | -1) =>
    points[closed ? (index + step + points.length) % points.length : index + step] ?? point;
  const [before, after] = [neighbour(-1), neighbour(1)];
  const [x, y] = [after.x - before.x, after.y - before.y];
  const part = (to: PathPoint) => Math.hypot(to.x - point.x, to.y - point.y) / (3 * Math.hypot(x, y) || 1);
  const [back, forth] = [part(before), part(after)];
  return { ...point, inX: -x * back, inY: -y * back, outX: x * forth, outY: y * forth };
}
