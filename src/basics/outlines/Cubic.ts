import type { BezierContour, Vector } from './BezierContour';
import { add, between, subtract } from './vectors';

/** A curve by its start, its two inner control points and its end. */
export type Cubic = [start: Vector, afterStart: Vector, beforeEnd: Vector, end: Vector];

/** The curves that a contour consists of; a closed one's last leads back to its first vertex. */
export function contourCubics({ v, i, o, c }: BezierContour): Cubic[] {
  const cubics: Cubic[] = [];
  const count = c ? v.length : v.length - 1;
  for (let from = 0; from < count; from++) {
    const to = from + 1 < v.length ? from + 1 : 0;
    cubics.push([v[from], add(v[from], o[from]), add(v[to], i[to]), v[to]]);
  }
  return cubics;
}

/** The contour of curves that follow each other. */
export function contourOfCubics(cubics: Cubic[], c: boolean): BezierContour {
  const v = cubics.map(([start]) => start);
  if (!c && cubics.length) v.push(cubics[cubics.length - 1][3]);
  const tangent = (vertex: Vector, handle?: Vector): Vector => (handle ? subtract(handle, vertex) : [0, 0]);
  return {
    v,
    i: v.map((vertex, k) => tangent(vertex, (k || c ? cubics.at(k - 1) : undefined)?.[2])),
    o: v.map((vertex, k) => tangent(vertex, cubics.at(k)?.[1])),
    c,
  };
}

/** One coordinate of a curve at the parameter `t`, from that coordinate of its control points. */
export function cubicAt(start: number, afterStart: number, beforeEnd: number, end: number, t: number): number {
  const s = 1 - t;
  return s * s * s * start + 3 * s * t * (s * afterStart + t * beforeEnd) + t * t * t * end;
}

export function cubicPointAt([p0, p1, p2, p3]: Cubic, t: number): Vector {
  return [cubicAt(p0[0], p1[0], p2[0], p3[0], t), cubicAt(p0[1], p1[1], p2[1], p3[1], t)];
}

/** What lies before and what lies after the parameter `t`. */
export function splitCubic([start, a, b, end]: Cubic, t: number): [before: Cubic, after: Cubic] {
  const startA = between(start, a, t);
  const ab = between(a, b, t);
  const bEnd = between(b, end, t);
  const beforeCut = between(startA, ab, t);
  const afterCut = between(ab, bEnd, t);
  const cut = between(beforeCut, afterCut, t);
  return [
    [start, startA, beforeCut, cut],
    [cut, afterCut, bEnd, end],
  ];
}
