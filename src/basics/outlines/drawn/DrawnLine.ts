import type { Vector } from '../BezierContour';
import { add, distance, noLength, subtract, times } from '../vectors';

/** A line that a hand drew, by the places where it was seen. */
export interface DrawnLine {
  readonly points: readonly Vector[];
  /** The way from the first point to each. */
  readonly lengths: readonly number[];
}

export function measured(points: readonly Vector[]): DrawnLine {
  const lengths = [0];
  for (let k = 1; k < points.length; k++) lengths.push(lengths[k - 1] + distance(points[k - 1], points[k]));
  return { points, lengths };
}

/** In which direction the line passes a point. */
export function directionAt({ points, lengths }: DrawnLine, k: number, span: number): Vector {
  let [from, to] = [Math.max(0, k - 1), Math.min(points.length - 1, k + 1)];
  while (from > 0 && lengths[k] - lengths[from] < span) from--;
  while (to < points.length - 1 && lengths[to] - lengths[k] < span) to++;
  return unit(subtract(points[to], points[from]));
}

/** In which direction the line leaves a point towards `end`: that of the parabola along at least `least` and at most all points of its first `span`. */
export function directionFrom(line: DrawnLine, k: number, end: number, span: number, least = 1): Vector {
  let [t2, t3, t4, count] = [0, 0, 0, 0];
  let [first, second]: [Vector, Vector] = [
    [0, 0],
    [0, 0],
  ];
  for (const [way, t] of pointsAfter(line, k, end, span, least)) {
    [t2, t3, t4] = [t2 + t ** 2, t3 + t ** 3, t4 + t ** 4];
    [first, second] = [add(first, times(way, t)), add(second, times(way, t ** 2))];
    count++;
  }
  return unit(count > 1 ? subtract(times(first, t4), times(second, t3)) : first);
}

/** The same for a straight line in place of the parabola. */
export function straightFrom(line: DrawnLine, k: number, end: number, span: number): Vector {
  let sum: Vector = [0, 0];
  for (const [way, t] of pointsAfter(line, k, end, span, 1)) sum = add(sum, times(way, t));
  return unit(sum);
}

/** Seen from a point, with the part of the span at which each lies. */
function pointsAfter(
  { points, lengths }: DrawnLine,
  k: number,
  end: number,
  span: number,
  least: number,
): [way: Vector, t: number][] {
  const found: [Vector, number][] = [];
  const step = Math.sign(end - k);
  for (let j = k; j !== end; ) {
    j += step;
    const t = Math.abs(lengths[j] - lengths[k]) / span;
    if (t > 1 && found.length >= least) break;
    found.push([subtract(points[j], points[k]), t]);
  }
  return found;
}

function unit(vector: Vector): Vector {
  const length = Math.hypot(...vector);
  return length > noLength ? times(vector, 1 / length) : [0, 0];
}
