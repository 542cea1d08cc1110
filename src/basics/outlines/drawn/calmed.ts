import type { Vector } from '../BezierContour';
import { add, subtract } from '../vectors';
import { type DrawnLine, measured } from './DrawnLine';

/** The line without the trembling of the hand, which is shorter than `span`. Its ends and corners stay. */
export function calmed(line: DrawnLine, corners: readonly number[], span: number): DrawnLine {
  const calm = averaged(line, corners, span);
  // Averages lie on the inner side of curves. Those of what they leave over bring most of that back.
  const left = line.points.map((point, k) => subtract(point, calm[k]));
  const missing = averaged({ ...line, points: left }, corners, span);
  return measured(calm.map((point, k) => add(point, missing[k])));
}

/** Each point as the middle of those around it, as far to both sides as no end or corner is nearer. */
function averaged({ points, lengths }: DrawnLine, corners: readonly number[], span: number): Vector[] {
  const fixed = [0, ...corners, points.length - 1];
  let next = 1;
  return points.map((point, k) => {
    if (k > fixed[next]) next++;
    const reach = Math.min(span, lengths[k] - lengths[fixed[next - 1]], lengths[fixed[next]] - lengths[k]);
    let [x, y, weight] = [point[0], point[1], 1];
    for (const side of [-1, 1])
      for (let j = k + side; Math.abs(lengths[j] - lengths[k]) < reach; j += side) {
        const share = (1 - ((lengths[j] - lengths[k]) / reach) ** 2) ** 2;
        x += share * points[j][0];
        y += share * points[j][1];
        weight += share;
      }
    return [x / weight, y / weight];
  });
}
