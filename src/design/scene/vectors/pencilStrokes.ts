import type { Point } from '../geometry/Point';
import type { VectorNetwork } from '../geometry/VectorNetwork';

/** A smooth line along the points that a hand drew. It passes near them, and a closed one has its first point once more at the end. */
export function smoothPencilStroke(points: readonly Point[], closed = false): VectorNetwork {
  if (closed && points.length > 3) return smoothClosedPencilStroke(points);
  const last = points.length - 1;
  if (last < 1) return { vertices: points.map(({ x, y }) => ({ x, y })), segments: [], regions: [] };
  const isEnd = (k: number) => k === 0 || k === last;
  const vertices = points.map((point, k) => ({
    ...(isEnd(k) ? { x: point.x, y: point.y } : smoothed(points[k - 1], point, points[k + 1])),
    handleMirroring: 'ANGLE' as const,
  }));
  const segments = points.slice(1).map((_, k) => ({
    start: k,
    end: k + 1,
    tangentStart: last === 1 ? noTangent : k ? part(points[k - 1], points[k + 1], 6) : part(points[0], points[1], 3),
    tangentEnd:
      last === 1
        ? noTangent
        : k + 1 < last
          ? part(points[k + 2], points[k], 6)
          : part(points[last], points[last - 1], 3),
  }));
  return { vertices, segments, regions: [] };
}

/** The same for a closed line, which is stroked and not filled. */
export function smoothClosedPencilStroke(points: readonly Point[]): VectorNetwork {
  const ring = points.slice(0, -1);
  const at = (k: number) => ring[(k + ring.length) % ring.length];
  return {
    vertices: ring.map((point, k) => ({ ...smoothed(at(k - 1), point, at(k + 1)), handleMirroring: 'ANGLE' })),
    segments: ring.map((point, k) => ({
      start: k,
      end: (k + 1) % ring.length,
      tangentStart: part(at(k - 1), at(k + 1), 6),
      tangentEnd: part(at(k + 2), point, 6),
    })),
    regions: [],
  };
}

const noTangent: Point = { x: 0, y: 0 };

/** Where a cubic B-spline passes a point of its control polygon. */
function smoothed(before: Point, point: Point, after: Point): Point {
  return { x: (before.x + 4 * point.x + after.x) / 6, y: (before.y + 4 * point.y + after.y) / 6 };
}

function part(from: Point, to: Point, divisor: number): Point {
  return { x: (to.x - from.x) / divisor, y: (to.y - from.y) / divisor };
}

/** The points without those that lie within the tolerance of the line between the ones that stay. An open line keeps its first two. */
export function simplifyPencilPoints(points: readonly Point[], tolerance: number, closed = false): Point[] {
  const distinct = points.filter(({ x, y }, k) => !k || x !== points[k - 1].x || y !== points[k - 1].y);
  const last = distinct.length - 1;
  if (last < 2) return distinct;
  if (!farthestFromLine(distinct, 0, last, tolerance)) return [distinct[0], distinct[last]];
  const first = closed ? 0 : 1;
  const kept = new Set([0, first, last]);
  const open: [number, number][] = [[first, last]];
  for (let range = open.pop(); range; range = open.pop()) {
    const [from, to] = range;
    const farthest = farthestFromLine(distinct, from, to, tolerance);
    if (!farthest) continue;
    kept.add(farthest);
    open.push([from, farthest], [farthest, to]);
  }
  return distinct.filter((_, k) => kept.has(k));
}

/** The index of the point between the two that lies farthest from their line; undefined when all lie within the tolerance. */
function farthestFromLine(points: readonly Point[], from: number, to: number, tolerance: number): number | undefined {
  const start = points[from];
  const along = { x: points[to].x - start.x, y: points[to].y - start.y };
  const length = Math.hypot(along.x, along.y);
  let farthest: number | undefined;
  let largest = tolerance;
  for (let k = from + 1; k < to; k++) {
    const beside = { x: points[k].x - start.x, y: points[k].y - start.y };
    const distance = length
      ? Math.abs(along.x * beside.y - along.y * beside.x) / length
      : Math.hypot(beside.x, beside.y);
    if (distance <= largest) continue;
    largest = distance;
    farthest = k;
  }
  return farthest;
}
