/*
 * Walks a list of segment indices from vertex to vertex, collects a contour with one radius per
 * point, lets roundPathCorners round it and writes the result to a path. The walk is finished
 * before anything is written, so a broken loop leaves the path as it was.
 */
import { type BezierContour, roundPathCorners, type SearchEffort } from '#basics';
import type { PathSink } from '../geometry/PathSink';
import type { VectorSegment, VectorVertex } from '../geometry/VectorNetwork';
import { firstVertexOf } from '../vectors/segmentEnds';

/**
 * Writes one loop or chain of segments with the corners of its vertices rounded. Answers false, with nothing written, when it has no
 * corner to round, unless `force` is set, and when the segments don't follow one another. `effort` is used up by what lies in the way of corners.
 */
export function traceRoundedLoop(
  path: PathSink,
  loop: readonly number[],
  segments: readonly VectorSegment[],
  vertices: readonly VectorVertex[],
  startVertex?: number,
  force = false,
  effort?: SearchEffort,
): boolean {
  const isRounded = ({ start, end }: VectorSegment) =>
    hasCornerRadius(vertices[start]) || hasCornerRadius(vertices[end]);
  // An empty loop is refused even with `force`, as it has no first point to move to.
  if (!loop.length || (!force && !loop.some((index) => isRounded(segments[index])))) return false;
  const traced = traceLoop(loop, segments, vertices, startVertex);
  if (!traced) return false;
  writeContour(path, roundPathCorners(traced.contour, traced.radii, false, effort));
  return true;
}

export function hasVertexCornerRadius(vertices: readonly VectorVertex[]): boolean {
  return vertices.some(hasCornerRadius);
}

function hasCornerRadius({ cornerRadius = 0 }: VectorVertex): boolean {
  // NaN fails both comparisons and so counts as no radius.
  return cornerRadius > 0 && cornerRadius < Infinity;
}

function traceLoop(
  loop: readonly number[],
  segments: readonly VectorSegment[],
  vertices: readonly VectorVertex[],
  startVertex = firstVertexOf(loop, segments),
): { contour: BezierContour; radii: (number | null)[] } | null {
  const contour: BezierContour = { v: [], i: [], o: [], c: false };
  const radii: (number | null)[] = [];
  const add = (vertex: number, arriving = { x: 0, y: 0 }) => {
    const { x, y, cornerRadius = 0 } = vertices[vertex];
    contour.v.push([x, y]);
    contour.i.push([arriving.x, arriving.y]);
    contour.o.push([0, 0]);
    radii.push(cornerRadius || null);
  };
  add(startVertex);
  let current = startVertex;
  for (const [place, index] of loop.entries()) {
    const { start, end, tangentStart, tangentEnd } = segments[index];
    if (start !== current && end !== current) return null;
    // A segment may be stored against the direction of the walk; its tangents then swap roles
    // along with its ends.
    const [leaving, arriving, next] =
      start === current ? [tangentStart, tangentEnd, end] : [tangentEnd, tangentStart, start];
    contour.o[contour.o.length - 1] = [leaving.x, leaving.y];
    // Back at the start, the first point gets the arriving tangent instead of being added twice:
    // four sides of a square give four points, while an open chain of two segments gives three.
    if (next === startVertex && place === loop.length - 1) {
      contour.i[0] = [arriving.x, arriving.y];
      contour.c = true;
    } else {
      add(next, arriving);
    }
    current = next;
  }
  return { contour, radii };
}

function writeContour(path: PathSink, { v, i, o, c }: BezierContour): void {
  path.moveTo(...v[0]);
  // An open contour has one piece fewer than points.
  for (let from = 0; from < (c ? v.length : v.length - 1); from++) {
    const to = (from + 1) % v.length;
    const [[fromX, fromY], [toX, toY]] = [v[from], v[to]];
    const [[outX, outY], [inX, inY]] = [o[from], i[to]];
    // Handles are offsets from their own points, so two zero offsets mean a straight side.
    if (outX || outY || inX || inY) path.cubicTo(fromX + outX, fromY + outY, toX + inX, toY + inY, toX, toY);
    else path.lineTo(toX, toY);
  }
  if (c) path.close();
}
