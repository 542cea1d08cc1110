import { cubicExtremes } from '#basics';
import { boundsOfPoints, boundsToRect } from '../geometry/boxes';
import type { Point } from '../geometry/Point';
import type { Rect } from '../geometry/Rect';
import type { VectorNetwork } from '../geometry/VectorNetwork';

/** The box around all curves, handles left out; empty for none. */
export function vectorNetworkBounds({ vertices, segments }: VectorNetwork): Rect {
  const points: Point[] = [...vertices];
  for (const { start, end, tangentStart, tangentEnd } of segments) {
    if (!tangentStart.x && !tangentStart.y && !tangentEnd.x && !tangentEnd.y) continue;
    const from = vertices[start];
    const to = vertices[end];
    const extremes = (axis: 'x' | 'y') =>
      cubicExtremes(from[axis], from[axis] + tangentStart[axis], to[axis] + tangentEnd[axis], to[axis]);
    // On the other axis the curve's end stands in, which lies in the box anyway.
    for (const x of extremes('x')) points.push({ x, y: from.y });
    for (const y of extremes('y')) points.push({ x: from.x, y });
  }
  const bounds = boundsOfPoints(points);
  return bounds ? boundsToRect(bounds) : { x: 0, y: 0, width: 0, height: 0 };
}
