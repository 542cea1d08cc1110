import type { Path } from 'canvaskit-wasm';
import { type BezierContour, type Cubic, contourOfCubics, type Vector } from '#basics';
import { pathCommands } from '#platform/drawing';

/** The contours that a path of the drawing library fills, all closed. */
export function contoursOfPath(path: Path): BezierContour[] {
  const contours: Cubic[][] = [];
  let at: Vector = [0, 0];
  for (const [letter, ...points] of pathCommands(path)) {
    const end = points.at(-1);
    if (!end) continue;
    if (letter === 'M') contours.push([]);
    else contours.at(-1)?.push(cubicOf(at, points));
    at = end;
  }
  return contours.filter((curves) => curves.length).map((curves) => contourOfCubics(closed(curves), true));
}

/** A line, or a curve with one or two handles. */
function cubicOf(start: Vector, [first, second, end]: readonly Vector[]): Cubic {
  if (!second) return [start, start, first, first];
  if (end) return [start, first, second, end];
  const towardsHandle = ([x, y]: Vector): Vector => [x + ((first[0] - x) * 2) / 3, y + ((first[1] - y) * 2) / 3];
  return [start, towardsHandle(start), towardsHandle(second), second];
}

/** The curves with a straight way back to their start, unless they end there. */
function closed(curves: Cubic[]): Cubic[] {
  const [start] = curves[0];
  const end = curves[curves.length - 1][3];
  return end[0] === start[0] && end[1] === start[1] ? curves : [...curves, [end, end, start, start]];
}
