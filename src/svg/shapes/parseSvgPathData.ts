/*
 * Reads path data into contours of points with cubic handles. Long data first pass a cheap count
 * of points and are cut into shorter commands; then svgpath parses them and reduces them to
 * absolute commands without arcs or shorthands. The loop over the segments opens and closes
 * contours, while addSegment appends points and sets the handles on both ends of a curve. The
 * limits are checked again with each added point, since one arc can become several curves.
 */
import SvgPath from 'svgpath';
import type { Draft, PathPoint, Subpath } from '#basics';

/** The contours that path data draws, arcs and quadratic curves as cubic ones. */
export function parseSvgPathData(data: string, { mostPoints = 20_000, mostContours = 2000 } = {}): Subpath[] {
  // A point takes two characters or more.
  if (data.length > 2 * mostPoints && leastPoints(data) > mostPoints) throw tooManyPoints();
  const path = new SvgPath(inShortCommands(data));
  if (path.err) throw new Error(`Invalid SVG path: ${path.err}`);
  const contours: Contour[] = [];
  let count = 0;
  let open: Contour | undefined;

  function begin(x: number, y: number): Contour {
    open = { points: [], closed: false };
    contours.push(open);
    add(open, { x, y });
    return open;
  }
  function add(contour: Contour, point: PathPoint): void {
    contour.points.push(point);
    if (++count > mostPoints || contours.length > mostContours) throw tooManyPoints();
  }

  // addSegment knows only capital letters, and its handles are differences of absolute
  // coordinates.
  path.abs();
  if (/a/i.test(data)) path.unarc();
  if (/[st]/i.test(data)) path.unshort();
  path.iterate((segment, _, x, y) => {
    if (segment[0] === 'M') begin(segment[1], segment[2]);
    else if (!contours.length) throw new Error('Invalid path: missing starting point.');
    else if (segment[0] === 'Z') {
      // Drawing that goes on after Z without an M begins a new contour at the current point, which
      // is the start of the closed one. A second Z in a row changes nothing.
      if (open) open.closed = true;
      open = undefined;
    } else addSegment(open ?? begin(x, y), segment, [x, y], add);
  });
  return contours;
}

function tooManyPoints(): Error {
  return new Error('SVG has too many path points or contours. Simplify it first.');
}

/** The same data with a letter now and then: reading takes four times as long for twice as many numbers behind one. */
function inShortCommands(data: string): string {
  if (data.length < 10_000) return data;
  // The letter e is left out because it belongs to exponents, and a because the flags of an arc
  // may be written without a gap, which the number pattern below would misread.
  return data.replace(/([b-df-z])([\d\s,.e+-]{10000,})/gi, (_, letter: string, text: string) => {
    const numbers = text.match(/[+-]?(?:\d+\.?\d*|\.\d+)(?:e[+-]?\d+)?/gi) ?? [];
    // More pairs behind an M are lines. Repeating the M itself would begin a new contour with each
    // piece.
    const next = letter === 'M' ? 'L' : letter === 'm' ? 'l' : letter;
    const pieces: string[] = [];
    // So many numbers make whole points for every command.
    for (let start = 0; start < numbers.length; start += 1200)
      pieces.push(numbers.slice(start, start + 1200).join(' '));
    return letter + pieces.join(next);
  });
}

/** So many points the data have at least. */
function leastPoints(data: string): number {
  let count = 0;
  for (const [command, letter] of data.matchAll(/([a-df-z])[^a-df-z]*/gi)) {
    const numbers = command.match(/\d*\.?\d+(?:e[+-]?\d+)?/gi)?.length ?? 0;
    // "M0 0C1 1 2 2 3 3" gives 2 / 2 + 6 / 6 = 2 points. Arc flags written together count as fewer
    // numbers, which only lowers the result.
    count += numbers / (numbersOfPoint[letter.toLowerCase()] ?? 2);
  }
  return count;
}

const numbersOfPoint: Record<string, number> = { h: 1, v: 1, c: 6, s: 4, q: 4, a: 7 };

interface Contour extends Subpath {
  points: Draft<PathPoint>[];
  closed: boolean;
}

type Segment = InstanceType<typeof SvgPath>['segments'][number];

function addSegment(
  contour: Contour,
  segment: Segment,
  [x, y]: readonly [number, number],
  add: (contour: Contour, point: PathPoint) => void,
): void {
  // There is always a last point, as begin adds one before any segment gets here.
  const last = contour.points[contour.points.length - 1];
  if (segment[0] === 'L') add(contour, { x: segment[1], y: segment[2] });
  else if (segment[0] === 'H') add(contour, { x: segment[1], y });
  else if (segment[0] === 'V') add(contour, { x, y: segment[1] });
  else if (segment[0] === 'C') {
    const [, a, b, c, d, e, f] = segment;
    last.outX = a - x;
    last.outY = b - y;
    add(contour, { x: e, y: f, inX: c - e, inY: d - f });
  } else if (segment[0] === 'Q') {
    const [, a, b, c, d] = segment;
    const third = 2 / 3;
    // A cubic curve equals a quadratic one when its handles reach two thirds of the way to the
    // control point. From 0,0 with control 3,3 and end 6,0 the handles are 2,2 and -2,2.
    last.outX = third * (a - x);
    last.outY = third * (b - y);
    add(contour, { x: c, y: d, inX: third * (a - c), inY: third * (b - d) });
  } else throw new Error(`Unsupported SVG path command ${segment[0]}.`);
}
