import { cubicAt } from './Cubic';

/** The values at which one coordinate of a curve turns back between its ends, from that coordinate of its control points. */
export function cubicExtremes(start: number, afterStart: number, beforeEnd: number, end: number): number[] {
  const a = end - start + 3 * (afterStart - beforeEnd);
  const b = 2 * (start - 2 * afterStart + beforeEnd);
  const c = afterStart - start;
  return quadraticRoots(a, b, c)
    .filter((t) => t > 0 && t < 1)
    .map((t) => cubicAt(start, afterStart, beforeEnd, end, t));
}

function quadraticRoots(a: number, b: number, c: number): number[] {
  if (Math.abs(a) < almostNothing) return Math.abs(b) < almostNothing ? [] : [-c / b];
  const root = Math.sqrt(b * b - 4 * a * c);
  return Number.isNaN(root) ? [] : [(-b - root) / (2 * a), (-b + root) / (2 * a)];
}

const almostNothing = 1e-12;
