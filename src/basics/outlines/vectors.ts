import type { Vector } from './BezierContour';

/** Lengths and distances up to this count as none. */
export const noLength = 1e-9;

// These run some hundred thousand times for one big path. Reading by index takes half the time of taking the pairs apart.

export function add(a: Vector, b: Vector): Vector {
  return [a[0] + b[0], a[1] + b[1]];
}

export function subtract(a: Vector, b: Vector): Vector {
  return [a[0] - b[0], a[1] - b[1]];
}

export function times(a: Vector, factor: number): Vector {
  return [a[0] * factor, a[1] * factor];
}

export function dot(a: Vector, b: Vector): number {
  return a[0] * b[0] + a[1] * b[1];
}

export function cross(a: Vector, b: Vector): number {
  return a[0] * b[1] - a[1] * b[0];
}

/** The point at the part `t` of the way. */
export function between(from: Vector, to: Vector, t: number): Vector {
  return [from[0] + (to[0] - from[0]) * t, from[1] + (to[1] - from[1]) * t];
}

export function distance(a: Vector, b: Vector): number {
  const [dx, dy] = [a[0] - b[0], a[1] - b[1]];
  return Math.sqrt(dx * dx + dy * dy);
}
