import type { Path } from 'canvaskit-wasm';
import { type BezierContour, type Cubic, contourOfCubics, type Vector } from '#basics';

/** The contours that a path of the drawing library fills, all closed. */
export function contoursOfPath(path: Path): BezierContour[] {
  const commands = path.toCmds();
  const contours: Cubic[][] = [];
  let at: Vector = [0, 0];
  for (let index = 0; index < commands.length; ) {
    const verb = commands[index];
    const numbers = commands.subarray(index + 1, index + 1 + numbersOfVerb[verb]);
    index += 1 + numbers.length;
    if (verb === close) continue;
    const curve = cubicOf(at, numbers);
    at = curve[3];
    if (verb === move) contours.push([]);
    else contours.at(-1)?.push(curve);
  }
  return contours.filter((curves) => curves.length).map((curves) => contourOfCubics(closed(curves), true));
}

const move = 0;
const close = 5;

/** By verb: move, line, quadratic curve, conic with its weight, cubic curve, close. */
const numbersOfVerb = [2, 2, 4, 5, 6, 0];

/** A way from `start` that these numbers describe. A conic is a piece of an ellipse, which one cubic curve follows closely. */
function cubicOf(start: Vector, [x1, y1, x2, y2, ...rest]: Float32Array): Cubic {
  if (x2 === undefined) return [start, start, [x1, y1], [x1, y1]];
  if (rest.length > 1) return [start, [x1, y1], [x2, y2], [rest[0], rest[1]]];
  const [weight = 1] = rest;
  const pull = (4 * weight) / (3 * (1 + weight));
  const towardsCorner = ([x, y]: Vector): Vector => [x + (x1 - x) * pull, y + (y1 - y) * pull];
  return [start, towardsCorner(start), towardsCorner([x2, y2]), [x2, y2]];
}

/** The curves with a straight way back to their start, unless they end there. */
function closed(curves: Cubic[]): Cubic[] {
  const [start] = curves[0];
  const end = curves[curves.length - 1][3];
  return end[0] === start[0] && end[1] === start[1] ? curves : [...curves, [end, end, start, start]];
}
