import type { BezierContour, Vector } from '#basics';

/** All vertices of a contour and the ends of their tangents. */
export function controlPoints({ v, i, o }: BezierContour): Vector[] {
  return v.flatMap(([x, y], k): Vector[] => [
    [x, y],
    [x + i[k][0], y + i[k][1]],
    [x + o[k][0], y + o[k][1]],
  ]);
}
