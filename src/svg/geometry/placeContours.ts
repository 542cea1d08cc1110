/*
 * Carries contours through an affine transform and drops the last point of a closed one when it
 * lands on the start. placePoint runs on every point first, so the reach check and the search for
 * a repeated start both see transformed coordinates.
 */
import { type Affine, applyAffine, type Draft, type PathPoint, type Subpath, turnAffine } from '#basics';

/** The contours as they stand under a transform, without a last point that only repeats the first. */
export function placeContours(contours: readonly Subpath[], transform: Affine): Subpath[] {
  return contours.map(({ points, closed }) => {
    const placed = points.map((point) => placePoint(point, transform));
    // Handles are checked like the points themselves. NaN fails the comparison too, so it throws
    // here.
    const isWithinReach = placed.every((point) => Object.values(point).every((value) => Math.abs(value) <= 100_000));
    if (!isWithinReach) throw new Error('SVG coordinates exceed safe limits.');
    return { points: closed ? withoutRepeatedStart(placed) : placed, closed };
  });
}

export function placePoint({ x, y, inX, inY, outX, outY }: PathPoint, transform: Affine): PathPoint {
  const [placedX, placedY] = applyAffine(transform, [x, y]);
  const placed: Draft<PathPoint> = { x: placedX, y: placedY };
  // Handles are offsets from their point and go through turnAffine instead of applyAffine. One
  // with only half of its pair is dropped.
  if (inX !== undefined && inY !== undefined) [placed.inX, placed.inY] = turnAffine(transform, [inX, inY]);
  if (outX !== undefined && outY !== undefined) [placed.outX, placed.outY] = turnAffine(transform, [outX, outY]);
  return placed;
}

function withoutRepeatedStart(points: readonly PathPoint[]): readonly PathPoint[] {
  const [first, ...rest] = points;
  const last = rest.pop();
  if (!last || Math.hypot(last.x - first.x, last.y - first.y) > 1e-6) return points;
  // The closing curve now ends at the first point, which therefore takes over the incoming handle
  // of the dropped one.
  const { inX, inY } = last;
  return [inX === undefined || inY === undefined ? first : { ...first, inX, inY }, ...rest];
}
