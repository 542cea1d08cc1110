import type { BezierContour, Vector } from './BezierContour';
import type { Box } from './Box';

/** The handle of a quarter circle drawn as one curve, as a part of its radius. */
export const kappa = 0.5522847498307936;

/** A closed contour of straight edges. */
export function polygonContour(v: Vector[]): BezierContour {
  return { v, i: v.map(() => none), o: v.map(() => none), c: true };
}

export function boxContour({ minX, minY, maxX, maxY }: Box): BezierContour {
  return polygonContour([
    [minX, minY],
    [maxX, minY],
    [maxX, maxY],
    [minX, maxY],
  ]);
}

/** A box with a quarter circle in each corner, which takes two vertices. */
export function roundedBoxContour({ minX, minY, maxX, maxY }: Box, radius: number): BezierContour {
  const handle = kappa * radius;
  return {
    v: [
      [minX + radius, minY],
      [maxX - radius, minY],
      [maxX, minY + radius],
      [maxX, maxY - radius],
      [maxX - radius, maxY],
      [minX + radius, maxY],
      [minX, maxY - radius],
      [minX, minY + radius],
    ],
    i: [[-handle, 0], none, [0, -handle], none, [handle, 0], none, [0, handle], none],
    o: [none, [handle, 0], none, [0, handle], none, [-handle, 0], none, [0, -handle]],
    c: true,
  };
}

/** An ellipse around (0, 0). */
export function ellipseContour(radiusX: number, radiusY: number): BezierContour {
  const v: Vector[] = [
    [0, -radiusY],
    [radiusX, 0],
    [0, radiusY],
    [-radiusX, 0],
  ];
  const o: Vector[] = [
    [kappa * radiusX, 0],
    [0, kappa * radiusY],
    [-kappa * radiusX, 0],
    [0, -kappa * radiusY],
  ];
  return { v, i: o.map(([x, y]) => [-x, -y]), o, c: true };
}

const none: Vector = [0, 0];
