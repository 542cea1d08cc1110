import type { Vector } from '../BezierContour';
import { type Cubic, cubicPointAt } from '../Cubic';
import { add, between, distance, dot, noLength, subtract, times } from '../vectors';
import { type DrawnLine, directionAt, measured } from './DrawnLine';

/** One curve where that strays at most `tolerance` from the points, or else several that go on smoothly where the first strayed most. The directions lead from both ends inwards. */
export function fitCurves(line: DrawnLine, leaving: Vector, arriving: Vector, tolerance: number): Cubic[] {
  const { points, lengths } = line;
  const last = points.length - 1;
  let places = lengths.map((length) => length / (lengths[last] || 1));
  let farthest = 0;
  for (let attempt = 0; attempt < 6; attempt++) {
    const cubic = curveThrough(points, places, leaving, arriving);
    let strays = 0;
    for (let k = 1; k < last; k++) {
      const strayed = distance(cubicPointAt(cubic, places[k]), points[k]);
      if (strayed > strays) [strays, farthest] = [strayed, k];
    }
    if (strays <= tolerance) return [cubic];
    if (strays > 4 * tolerance) break;
    places = places.map((place, k) => nearerPlace(cubic, points[k], place));
  }
  const onwards = directionAt(line, farthest, 2 * tolerance);
  return [
    ...fitCurves(measured(points.slice(0, farthest + 1)), leaving, times(onwards, -1), tolerance),
    ...fitCurves(measured(points.slice(farthest)), onwards, arriving, tolerance),
  ];
}

/** The curve with these directions at its ends that passes nearest to all points, by least squares. */
function curveThrough(points: readonly Vector[], places: readonly number[], leaving: Vector, arriving: Vector): Cubic {
  const [start, end] = [points[0], points[points.length - 1]];
  const along = dot(leaving, arriving);
  let [aa, ab, bb, ax, bx] = [0, 0, 0, 0, 0];
  for (const [k, t] of places.entries()) {
    const [a, b] = [3 * (1 - t) ** 2 * t, 3 * (1 - t) * t ** 2];
    const rest = subtract(points[k], between(start, end, t * t * (3 - 2 * t)));
    aa += a * a;
    ab += a * b * along;
    bb += b * b;
    ax += a * dot(leaving, rest);
    bx += b * dot(arriving, rest);
  }
  const scale = aa * bb - ab * ab;
  const length = distance(start, end);
  let [out, back] = [(ax * bb - bx * ab) / scale, (bx * aa - ax * ab) / scale];
  // Handles that turn back or reach far past each other make loops that nobody drew.
  if (!(Math.min(out, back) > length / 20 && out + back < 3 * length)) out = back = length / 3;
  return [start, add(start, times(leaving, out)), add(end, times(arriving, back)), end];
}

/** A place on the curve that lies nearer to the point, by one of Newton's steps. */
function nearerPlace(cubic: Cubic, point: Vector, t: number): number {
  const [a, b, c] = [subtract(cubic[1], cubic[0]), subtract(cubic[2], cubic[1]), subtract(cubic[3], cubic[2])];
  const speed = times(between(between(a, b, t), between(b, c, t), t), 3);
  const bend = times(between(subtract(b, a), subtract(c, b), t), 6);
  const away = subtract(cubicPointAt(cubic, t), point);
  const slope = dot(speed, speed) + dot(away, bend);
  return slope > noLength ? Math.min(1, Math.max(0, t - dot(away, speed) / slope)) : t;
}
