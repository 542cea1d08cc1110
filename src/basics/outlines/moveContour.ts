/*
 * Returns a shifted copy in which only x and y differ.
 */
import type { Subpath } from './PathPoint';

export function moveContour({ points, closed }: Subpath, x: number, y: number): Subpath {
  return { points: points.map((point) => ({ ...point, x: point.x + x, y: point.y + y })), closed };
}
