import type { Vector } from '../BezierContour';
import { distance, noLength, subtract, times } from '../vectors';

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

/** In which direction the line leaves a point towards `end`: that of the straight line and that of the parabola along at least `least` and at most all points of its first `span`. */
export function directionsFrom(
  { points, lengths }: DrawnLine,
  k: number,
  end: number,
  span: number,
  least = 1,
): { straight: Vector; bent: Vector } {
  // Plain numbers, as lines have thousands of points.
  let [x1, y1, x2, y2, t3, t4, count] = [0, 0, 0, 0, 0, 0, 0];
  for (let j = k; j !== end; count++) {
    j += Math.sign(end - k);
    const t = Math.abs(lengths[j] - lengths[k]) / span;
    if (t > 1 && count >= least) break;
    const x = t * (points[j][0] - points[k][0]);
    const y = t * (points[j][1] - points[k][1]);
    x1 += x;
    y1 += y;
    x2 += t * x;
    y2 += t * y;
    t3 += t ** 3;
    t4 += t ** 4;
  }
  const straight = unit([x1, y1]);
  return { straight, bent: count > 1 ? unit([x1 * t4 - x2 * t3, y1 * t4 - y2 * t3]) : straight };
}

function unit(vector: Vector): Vector {
  const length = Math.hypot(...vector);
  return length > noLength ? times(vector, 1 / length) : [0, 0];
}
