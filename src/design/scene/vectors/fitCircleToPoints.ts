/*
 * Lays a circle through three of the points, checks all of them against it, and then turns it into
 * a start angle and a signed sweep. Each check that fails ends in null.
 */
import type { Point } from '../geometry/Point';

export interface CircleArc {
  readonly cx: number;
  readonly cy: number;
  readonly r: number;
  /** Degrees, clockwise on the screen. */
  readonly startAngleDeg: number;
  readonly sweepDeg: number;
}

/** The arc through the first, the middle and the last point; null when another lies more than a little beside it. */
export function fitCircleToPoints(points: readonly Point[]): CircleArc | null {
  if (points.length < 3) return null;
  const first = points[0];
  const middle = points[Math.floor(points.length / 2)];
  const last = points[points.length - 1];
  const toMiddle = { x: middle.x - first.x, y: middle.y - first.y };
  const toLast = { x: last.x - first.x, y: last.y - first.y };
  // Near zero when the three points lie on one line or two coincide, as in a closed stroke whose
  // last point is its first.
  const twist = 2 * (toMiddle.x * toLast.y - toMiddle.y * toLast.x);
  if (Math.abs(twist) < 1e-6) return null;
  const middleSquared = toMiddle.x ** 2 + toMiddle.y ** 2;
  const lastSquared = toLast.x ** 2 + toLast.y ** 2;
  // For (0, 0), (1, 1), (2, 0) twist is −4, which gives the centre (1, 0) and r = 1.
  const cx = first.x + (toLast.y * middleSquared - toMiddle.y * lastSquared) / twist;
  const cy = first.y + (toMiddle.x * lastSquared - toLast.x * middleSquared) / twist;
  const r = Math.hypot(first.x - cx, first.y - cy);
  if (!(r > 0 && r < Infinity)) return null;
  // Half a unit up to a radius of 50, one percent of the radius beyond.
  const tolerance = Math.max(0.5, r / 100);
  if (points.some(({ x, y }) => Math.abs(Math.hypot(x - cx, y - cy) - r) > tolerance)) return null;

  const angleOf = ({ x, y }: Point) => (Math.atan2(y - cy, x - cx) * 180) / Math.PI;
  const startAngleDeg = angleOf(first);
  const forwards = fullTurn(angleOf(last) - startAngleDeg);
  // In that example forwards is 180 but the middle lies at 270, so the sweep is −180.
  const passesMiddle = fullTurn(angleOf(middle) - startAngleDeg) <= forwards;
  return { cx, cy, r, startAngleDeg, sweepDeg: passesMiddle ? forwards : forwards - 360 };
}

/** The angle from 0 to 360. */
function fullTurn(degrees: number): number {
  return ((degrees % 360) + 360) % 360;
}
