import type { BezierContour, Vector } from '../BezierContour';
import { type Cubic, contourOfCubics } from '../Cubic';
import { add, cross, distance, noLength, subtract, times } from '../vectors';
import { calmed } from './calmed';
import { cornersOf, turnAt } from './cornersOf';
import { type DrawnLine, directionAt, directionsFrom, measured } from './DrawnLine';
import { fitCurves } from './fitCurves';

/**
 * A line that a hand drew, as few smooth curves. What strays up to `tolerance` is trembling, and corners stay corners. A line that ends about
 * where it began is closed. The outermost places are vertices, so that these tell its size.
 */
export function curveAlong(drawn: readonly Vector[], tolerance: number): BezierContour {
  const points = thinned(drawn, 0.75 * tolerance);
  if (points.length < 2) return { v: points, i: points.map(() => [0, 0]), o: points.map(() => [0, 0]), c: false };
  const closed = isClosed(points, tolerance);
  const ring = closed ? withoutGap(measured(points)) : points;
  // A closed line goes around three times, so that all points of the second time lie between others.
  const around = closed ? ring.slice(1) : [];
  const line = measured([...ring, ...around, ...around]);
  const span = 9 * tolerance;
  const likely = cornersOf(line, span);
  const calmer = calmed(line, likely, span);
  // Without the trembling, a look from nearer tells blunt corners from the crests of round waves.
  const corners = likely.filter((k) => turnAt(calmer, k, span) > bluntTurn || turnAt(calmer, k, (2 / 3) * span) > 0);
  const calm = corners.length < likely.length ? calmed(line, corners, span) : calmer;

  const last = ring.length - 1;
  const inSecond = (k: number) => k >= last && k < 2 * last;
  const from = closed ? (corners.find(inSecond) ?? outermost(calm, last, 2 * last - 1)[0]) : 0;
  const to = from + last;
  const joints = [from, ...corners.filter((k) => k > from && k < to), to];
  for (const k of outermost(calm, from, to))
    if (joints.every((other) => Math.abs(calm.lengths[other] - calm.lengths[k]) > span)) joints.push(k);
  joints.sort((a, b) => a - b);
  const isSharp = (k: number) =>
    corners.includes(k === to && closed ? from : k) || (!closed && (k === from || k === to));
  const direction = (k: number, towards: number) =>
    isSharp(k)
      ? directionsFrom(calm, k, towards, Math.min(span, Math.abs(calm.lengths[towards] - calm.lengths[k]) / 2), 2).bent
      : times(directionAt(calm, k, tolerance), Math.sign(towards - k));
  const cubics = joints.slice(1).flatMap((end, k): Cubic[] => {
    const start = joints[k];
    const part = measured(calm.points.slice(start, end + 1));
    if (isSharp(start) && isSharp(end) && isStraight(part, 0.75 * tolerance)) {
      const [first, final] = [calm.points[start], calm.points[end]];
      return [[first, first, final, final]];
    }
    return fitCurves(part, direction(start, end), direction(end, start), tolerance);
  });
  return contourOfCubics(cubics, closed);
}

/** How far the hand strays from where it wants to go, in pixels of the screen. Small handwriting can't be read any more with twice as much. */
export const trembling = 1;

const bluntTurn = (100 / 180) * Math.PI;

/** The ends, and between them what lies at least `step` from the place before. */
function thinned(drawn: readonly Vector[], step: number): Vector[] {
  const end = drawn.at(-1);
  const points = drawn.slice(0, 1);
  for (const point of drawn) if (distance(point, points[points.length - 1]) >= step) points.push(point);
  if (!end || distance(end, points[points.length - 1]) <= noLength) return points;
  // The last one gives way to the end.
  return [...points.slice(0, Math.max(1, points.length - 1)), end];
}

/** A gap that closes in a large circle is the opening of a small C. */
function isClosed(points: readonly Vector[], tolerance: number): boolean {
  const [start, end] = [points[0], points[points.length - 1]];
  const reach = Math.max(...points.map((point) => distance(start, point)));
  return distance(start, end) <= Math.min(8 * tolerance, reach / 6);
}

/** The ends meet halfway, and the line leads there from afar. */
function withoutGap({ points, lengths }: DrawnLine): Vector[] {
  const last = points.length - 1;
  const gap = subtract(points[0], points[last]);
  return points.map((point, k) => add(point, times(gap, lengths[k] / lengths[last] - 0.5)));
}

/** Which points lie farthest to the left, above, to the right and below. */
function outermost({ points }: DrawnLine, from: number, to: number): number[] {
  const outer = [from, from, from, from];
  for (let k = from + 1; k <= to; k++) {
    const [x, y] = points[k];
    if (x < points[outer[0]][0]) outer[0] = k;
    if (y < points[outer[1]][1]) outer[1] = k;
    if (x > points[outer[2]][0]) outer[2] = k;
    if (y > points[outer[3]][1]) outer[3] = k;
  }
  return outer;
}

function isStraight({ points }: DrawnLine, tolerance: number): boolean {
  const [start, end] = [points[0], points[points.length - 1]];
  const way = subtract(end, start);
  return (
    distance(start, end) > noLength &&
    points.every((point) => Math.abs(cross(way, subtract(point, start))) <= tolerance * distance(start, end))
  );
}
