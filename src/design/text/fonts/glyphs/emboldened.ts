import type { PathCommand, Point } from '#design/scene';
import { mapPoints } from './mapPoints';

/** A letter's outline with lines thicker by `strength`. */
export function emboldened(outline: readonly PathCommand[], strength: number): PathCommand[] {
  const contours: Point[][] = [];
  for (const command of outline) {
    if (command.type === 'M') contours.push([]);
    mapPoints(command, ({ x, y }) => {
      contours.at(-1)?.push({ x, y });
      return { x, y };
    });
  }
  // Where a letter has its ink, seen along its outline.
  const side = Math.sign(contours.reduce((sum, contour) => sum + area(contour), 0));
  const moved = contours.flatMap((contour) => contour.map((_, k) => grownPoint(contour, k, strength / 2, side)));
  let next = 0;
  return outline.map((command) => mapPoints(command, () => moved[next++]));
}

function area(points: readonly Point[]): number {
  return points.reduce((sum, { x, y }, k) => {
    const before = points.at(k - 1) ?? { x, y };
    return sum + before.x * y - x * before.y;
  }, 0);
}

/** Moves a point along the middle of its corner, but never past the ends of short edges. */
function grownPoint(contour: readonly Point[], index: number, by: number, side: number): Point {
  const point = contour[index];
  const into = edge(contour, index, -1);
  const out = edge(contour, index, 1);
  const room = 1 + into.x * out.x + into.y * out.y;
  if (!into.length || !out.length || room <= 1 / 16) return point;
  const turn = side * (into.x * out.y - into.y * out.x);
  const shortest = Math.min(into.length, out.length);
  const far = side * (-by * turn <= shortest * room ? by / room : -shortest / turn);
  return { x: point.x + far * (into.y + out.y), y: point.y - far * (into.x + out.x) };
}

/** The direction of the outline before or behind a point, and how far it is to the next other point. */
function edge(contour: readonly Point[], index: number, step: -1 | 1): Point & { length: number } {
  const { x, y } = contour[index];
  for (let k = 1; k < contour.length; k++) {
    const other = contour[(index + step * k + contour.length) % contour.length];
    const length = Math.hypot(other.x - x, other.y - y);
    if (length) return { x: (step * (other.x - x)) / length, y: (step * (other.y - y)) / length, length };
  }
  return { x: 0, y: 0, length: 0 };
}
