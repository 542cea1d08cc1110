import { cubicExtremes } from '#basics';
import { boundsOfPoints, boundsToRect, unionBoundsPair } from '../geometry/boxes';
import type { Point } from '../geometry/Point';
import type { Bounds, Rect } from '../geometry/Rect';
import type { VectorNetwork } from '../geometry/VectorNetwork';

/** The box around all curves, handles left out; empty for none. */
export function vectorNetworkBounds({ vertices, segments }: VectorNetwork): Rect {
  const ends = boundsOfPoints(vertices);
  if (!ends) return { x: 0, y: 0, width: 0, height: 0 };
  const turns: Point[] = [];
  for (const { start, end, tangentStart, tangentEnd } of segments) {
    if (!tangentStart.x && !tangentStart.y && !tangentEnd.x && !tangentEnd.y) continue;
    const from = vertices[start];
    const to = vertices[end];
    // A curve never leaves the box around its ends and its handles.
    if (holdsHandle(ends, from, tangentStart) && holdsHandle(ends, to, tangentEnd)) continue;
    const extremes = (axis: 'x' | 'y') =>
      cubicExtremes(from[axis], from[axis] + tangentStart[axis], to[axis] + tangentEnd[axis], to[axis]);
    // On the other axis the curve's end stands in, which lies in the box anyway.
    for (const x of extremes('x')) turns.push({ x, y: from.y });
    for (const y of extremes('y')) turns.push({ x: from.x, y });
  }
  return boundsToRect(unionBoundsPair(ends, boundsOfPoints(turns)) ?? ends);
}

function holdsHandle({ minX, minY, maxX, maxY }: Bounds, vertex: Point, tangent: Point): boolean {
  const x = vertex.x + tangent.x;
  const y = vertex.y + tangent.y;
  return x >= minX && x <= maxX && y >= minY && y <= maxY;
}
