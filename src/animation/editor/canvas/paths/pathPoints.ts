import type { BezierContour, PathPoint } from '#basics';

/** The contour as layers store it. */
export function pathPoints({ v, i, o }: BezierContour): PathPoint[] {
  return v.map(([x, y], k) => ({ x, y, inX: i[k][0], inY: i[k][1], outX: o[k][0], outY: o[k][1] }));
}
