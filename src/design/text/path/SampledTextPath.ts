import { clamp } from '#basics';
import type { Point, Rect, TextPath, VectorSegment, VectorVertex } from '#design/scene';

/** A place on the path of a text, with the direction in which the path runs there. */
export interface TextPathPoint extends Point {
  readonly tx: number;
  readonly ty: number;
  /** How far it lies along the path. */
  readonly s: number;
}

/** The path of a text, stretched onto its box and measured. */
export interface SampledTextPath {
  readonly length: number;
  readonly closed: boolean;
  /** At equal distances, from the first point to the last. */
  readonly points: readonly TextPathPoint[];
  at(s: number): TextPathPoint;
}

export function sampleTextPath(path: TextPath, box: Rect): SampledTextPath | null {
  const curves = curvesOf(path, box);
  if (!curves.length) return null;
  const trace = traceCurves(curves);
  const length = trace[trace.length - 1].s;
  if (!(length > 0) || !Number.isFinite(length)) return null;
  const [first, last] = [trace[0], trace[trace.length - 1]];
  const closed = Math.hypot(last.x - first.x, last.y - first.y) <= length / 1024 + 0.000001;
  const at = (s: number) => pointAt(trace, closed ? ((s % length) + length) % length : clamp(s, 0, length));
  const count = clamp(Math.ceil(2 * length), 64, 2048);
  const points = Array.from({ length: count + 1 }, (_, index) =>
    // The end of a closed path is its start only for whoever goes on.
    pointAt(trace, (length * index) / count),
  );
  return { length, closed, points, at };
}

/** The point of the path that lies nearest. */
export function projectOntoTextPath(path: SampledTextPath, { x, y }: Point): TextPathPoint {
  const distance = (point: Point) => (point.x - x) ** 2 + (point.y - y) ** 2;
  const nearest = path.points.reduce((best, point) => (distance(point) < distance(best) ? point : best));
  return path.at(nearest.s + (x - nearest.x) * nearest.tx + (y - nearest.y) * nearest.ty);
}

type Curve = readonly [start: Point, first: Point, second: Point, end: Point];

function curvesOf({ network, normalizedSize }: TextPath, box: Rect): Curve[] {
  if (!(normalizedSize.x > 0 && normalizedSize.y > 0)) return [];
  const placed = (vertex: VectorVertex, { x, y }: Point = { x: 0, y: 0 }) => ({
    x: box.x + ((vertex.x + x) * box.width) / normalizedSize.x,
    y: box.y + ((vertex.y + y) * box.height) / normalizedSize.y,
  });
  const curves: Curve[] = [];
  for (const { start, end, tangentStart, tangentEnd } of network.segments as readonly VectorSegment[]) {
    const [from, to] = [network.vertices[start], network.vertices[end]];
    if (!from || !to) return [];
    curves.push([placed(from), placed(from, tangentStart), placed(to, tangentEnd), placed(to)]);
  }
  return curves;
}

interface TracePoint extends Point {
  readonly s: number;
}

/** Many short lines. What lies between two curves that don't meet has no length. */
function traceCurves(curves: readonly Curve[]): TracePoint[] {
  const trace: TracePoint[] = [];
  for (const [p0, p1, p2, p3] of curves) {
    let last = { ...p0, s: trace.at(-1)?.s ?? 0 };
    if (last.x !== trace.at(-1)?.x || last.y !== trace.at(-1)?.y) trace.push(last);
    for (let piece = 1; piece <= tracePieces; piece++) {
      const t = piece / tracePieces;
      const at = (axis: 'x' | 'y') =>
        (1 - t) ** 3 * p0[axis] + 3 * (1 - t) ** 2 * t * p1[axis] + 3 * (1 - t) * t ** 2 * p2[axis] + t ** 3 * p3[axis];
      const [x, y] = [at('x'), at('y')];
      last = { x, y, s: last.s + Math.hypot(x - last.x, y - last.y) };
      trace.push(last);
    }
  }
  return trace;
}

const tracePieces = 256;

function pointAt(trace: readonly TracePoint[], s: number): TextPathPoint {
  let [low, high] = [0, trace.length - 1];
  while (high - low > 1) {
    const middle = (low + high) >> 1;
    if (trace[middle].s <= s) low = middle;
    else high = middle;
  }
  const [from, to] = [trace[low], trace[high]];
  const length = to.s - from.s;
  const share = length > 0 ? (s - from.s) / length : 0;
  const [dx, dy] = [to.x - from.x, to.y - from.y];
  const reach = Math.hypot(dx, dy) || 1;
  return { x: from.x + dx * share, y: from.y + dy * share, tx: dx / reach, ty: dy / reach, s };
}
