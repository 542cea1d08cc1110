import type { Path } from 'canvaskit-wasm';
import type { Vector } from '#basics';

/** A step of a path: to where it jumps, a line, a quadratic or cubic curve with its handles first, or the way back to the start. */
export type PathCommand = readonly [letter: 'M' | 'L' | 'Q' | 'C' | 'Z', ...points: Vector[]];

/** What a path of the drawing library draws. Its arcs become as few cubic curves as follow them closely. */
export function pathCommands(path: Path): PathCommand[] {
  const numbers = path.toCmds();
  const commands: PathCommand[] = [];
  let at: Vector = [0, 0];
  for (let index = 0; index < numbers.length; ) {
    const verb = numbers[index];
    const [x1, y1, x2, y2, x3, y3] = numbers.subarray(index + 1, index + 1 + numbersOfVerb[verb]);
    index += 1 + numbersOfVerb[verb];
    if (verb === 0 || verb === 1) commands.push([verb ? 'L' : 'M', [x1, y1]]);
    else if (verb === 2) commands.push(['Q', [x1, y1], [x2, y2]]);
    else if (verb === 3) commands.push(...curvesOfConic([at, [x1, y1], [x2, y2]], x3));
    else if (verb === 4) commands.push(['C', [x1, y1], [x2, y2], [x3, y3]]);
    else commands.push(['Z']);
    const [, ...points] = commands[commands.length - 1];
    at = points.at(-1) ?? at;
  }
  return commands;
}

/** The same as SVG has it. */
export function pathData(path: Path, decimals = 4): string {
  const write = ([x, y]: Vector) => `${+x.toFixed(decimals)} ${+y.toFixed(decimals)}`;
  return pathCommands(path)
    .map(([letter, ...points]) => letter + points.map(write).join(' '))
    .join('');
}

/** By verb: move, line, quadratic curve, conic with its weight, cubic curve, close. */
const numbersOfVerb = [2, 2, 4, 5, 6, 0];

/** How far a curve may lie beside its arc. */
const tolerance = 0.05;

/** A piece of an ellipse from the first point to the last one, with the corner of their tangents between them. */
type Conic = readonly [start: Vector, corner: Vector, end: Vector];

function curvesOfConic(conic: Conic, weight: number): PathCommand[] {
  const [start, corner, end] = conic;
  const reach = Math.hypot(corner[0] - (start[0] + end[0]) / 2, corner[1] - (start[1] + end[1]) / 2);
  const pull = (4 * weight) / (3 * (1 + weight));
  if (!(reach * farthestBeside(weight, pull) > tolerance))
    return [['C', towards(start, corner, pull), towards(end, corner, pull), end]];
  const share = weight / (1 + weight);
  const [before, after] = [towards(start, corner, share), towards(end, corner, share)];
  const middle = towards(before, after, 0.5);
  const half = Math.sqrt((1 + weight) / 2);
  return [...curvesOfConic([start, before, middle], half), ...curvesOfConic([middle, after, end], half)];
}

/** The greatest distance between a conic and its cubic curve, as a share of how far the conic's corner lies out. */
function farthestBeside(weight: number, pull: number): number {
  const t = 0.5 - Math.sqrt(3) / 6;
  const start = (1 - t) ** 3 + 3 * (1 - t) ** 2 * t * (1 - pull);
  const end = t ** 3 + 3 * (1 - t) * t ** 2 * (1 - pull);
  const corner = 1 - start - end;
  // A point of the conic has corner² = 4 · weight² · start · end in these shares.
  const square = weight * weight;
  return Math.abs((4 * square * start * end - corner * corner) / (2 * corner + 2 * square * (start + end)));
}

function towards([x, y]: Vector, [toX, toY]: Vector, share: number): Vector {
  return [x + (toX - x) * share, y + (toY - y) * share];
}
