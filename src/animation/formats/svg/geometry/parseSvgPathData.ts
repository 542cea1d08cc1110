/*
 * Reads path data into contours of points whose curve handles are offsets from their point, and
 * moves such contours by a transform. `readContours` lets svgpath reduce the commands to absolute
 * ones without arcs or shorthands, then feeds them to `addSegment` in order, since each segment
 * also sets the outgoing handle of the point before it. `placeContours` works on the result, so
 * contours can be read once and placed several times.
 */
import SvgPath from 'svgpath';
import type { PathPoint, Subpath } from '#animation/document';
import { type Affine, applyAffine, turnAffine } from '../../lottie/gradients/affine';
import { identity } from './transforms';

/** The contours that path data draws under a transform. */
export function parseSvgPathData(data: string, transform: Affine = identity): Subpath[] {
  return placeContours(readContours(data), transform);
}

/** The contours as they stand under a transform, without a last point that only repeats the first. */
export function placeContours(contours: readonly Subpath[], transform: Affine): Subpath[] {
  return contours.map(({ points, closed }) => {
    const placed = points.map((point) => placePoint(point, transform));
    return { points: closed ? withoutRepeatedStart(placed) : placed, closed };
  });
}

/** The contours in the coordinates of the path data. */
export function readContours(data: string): Subpath[] {
  const path = new SvgPath(data);
  if (path.err) throw new Error(`Invalid SVG path: ${path.err}`);
  const contours: Subpath[] = [];
  let count = 0;
  let open: Subpath | undefined;

  function begin(x: number, y: number): Subpath {
    open = { points: [], closed: false };
    contours.push(open);
    add(open, { x, y });
    return open;
  }
  function add(contour: Subpath, point: PathPoint): void {
    contour.points.push(point);
    if (++count > 20_000 || contours.length > 2000)
      throw new Error('SVG has too many path points or contours. Simplify it first.');
  }

  path
    .abs()
    .unarc()
    .unshort()
    .iterate(([command, ...values], _, x, y) => {
      if (command === 'M') begin(Number(values[0]), Number(values[1]));
      else if (!contours.length) throw new Error('Invalid path: missing starting point.');
      else if (command === 'Z') {
        // Without an open contour, a segment after Z starts a new one at the current position,
        // which Z has moved back to the start of the closed one.
        if (open) open.closed = true;
        open = undefined;
      } else addSegment(open ?? begin(x, y), command, values.map(Number), [x, y], add);
    });
  return contours;
}

function addSegment(
  contour: Subpath,
  command: string,
  values: number[],
  [x, y]: [number, number],
  add: (contour: Subpath, point: PathPoint) => void,
): void {
  const last = contour.points[contour.points.length - 1];
  const [a, b, c, d, e, f] = values;
  if (command === 'L') add(contour, { x: a, y: b });
  else if (command === 'H') add(contour, { x: a, y });
  else if (command === 'V') add(contour, { x, y: a });
  else if (command === 'C') {
    // From 0,0 the command `C1 2 3 4 5 6` gives the last point the handle 1,2 and adds 5,6 with
    // the handle -2,-2.
    Object.assign(last, { outX: a - x, outY: b - y });
    add(contour, { x: e, y: f, inX: c - e, inY: d - f });
  } else if (command === 'Q') {
    // A quadratic curve equals a cubic one whose handles go two thirds of the way to its control
    // point. From 0,0 `Q3 3 6 0` gives the handles 2,2 and -2,2.
    const third = 2 / 3;
    Object.assign(last, { outX: third * (a - x), outY: third * (b - y) });
    add(contour, { x: c, y: d, inX: third * (a - c), inY: third * (b - d) });
  } else throw new Error(`Unsupported SVG path command ${command}.`);
}

function placePoint({ x, y, inX, inY, outX, outY }: PathPoint, transform: Affine): PathPoint {
  const [placedX, placedY] = applyAffine(transform, [x, y]);
  const placed: PathPoint = { x: placedX, y: placedY };
  if (inX !== undefined && inY !== undefined) [placed.inX, placed.inY] = turnAffine(transform, [inX, inY]);
  if (outX !== undefined && outY !== undefined) [placed.outX, placed.outY] = turnAffine(transform, [outX, outY]);
  // Handles are checked as well, and NaN fails the comparison, so it is refused like a number that
  // is too large.
  const isWithinReach = Object.values(placed).every((value) => Math.abs(value) <= 100_000);
  if (!isWithinReach) throw new Error('SVG coordinates exceed safe limits.');
  return placed;
}

function withoutRepeatedStart(points: PathPoint[]): PathPoint[] {
  const [first, ...rest] = points;
  const last = rest.pop();
  // The dropped point leaves its incoming handle to the first one, or the closing curve would
  // become straight on that side.
  if (!last || Math.hypot(last.x - first.x, last.y - first.y) > 1e-6) return points;
  const { inX, inY } = last;
  return [inX === undefined || inY === undefined ? first : { ...first, inX, inY }, ...rest];
}
