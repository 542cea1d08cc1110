import type { Vector } from '../outlines/BezierContour';

/** An affine transform a, b, c, d, e, f, as SVG and the gradients of animations have it. Designs have theirs row by row: `Matrix2D`. */
export type Affine = readonly number[];

export const identity: Affine = [1, 0, 0, 1, 0, 0];

export function translation(x: number, y: number): Affine {
  return [1, 0, 0, 1, x, y];
}

export function scaling(x: number, y: number): Affine {
  return [x, 0, 0, y, 0, 0];
}

export function rotation(degrees: number): Affine {
  const [cos, sin] = [Math.cos(radians(degrees)), Math.sin(radians(degrees))];
  return [cos, sin, -sin, cos, 0, 0];
}

/** A slant as After Effects and Lottie have it: by an angle, along an axis. */
export function skewing(degrees: number, axis: number): Affine {
  const slant = [1, 0, -Math.tan(radians(degrees)), 1, 0, 0];
  return [rotation(-axis), slant, rotation(axis)].reduce(joinAffines);
}

export function radians(degrees: number): number {
  return (degrees * Math.PI) / 180;
}

/** One transform that does `first` and then `then`. */
export function joinAffines(then: Affine, first: Affine): Affine {
  const [a, b, c, d, e, f] = then;
  const [g, h, i, j, k, l] = first;
  return [a * g + c * h, b * g + d * h, a * i + c * j, b * i + d * j, a * k + c * l + e, b * k + d * l + f];
}

export function applyAffine([a, b, c, d, e, f]: Affine, [x, y]: Vector): Vector {
  return [a * x + c * y + e, b * x + d * y + f];
}

/** The same for a direction, which has a length and no place. */
export function turnAffine([a, b, c, d]: Affine, [x, y]: Vector): Vector {
  return [a * x + c * y, b * x + d * y];
}

/** Relative differences up to this are none. */
export const tolerance = 1e-10;

export function invertAffine([a, b, c, d, e, f]: Affine): Affine {
  const determinant = a * d - b * c;
  const largest = Math.max(...[a, b, c, d].map(Math.abs));
  if (largest === 0 || Math.abs(determinant) <= tolerance * largest ** 2)
    throw new Error('SVG gradient has a singular or numerically unstable transform.');
  return [d, -b, -c, a, c * f - d * e, b * e - a * f].map((value) => value / determinant);
}

/** Whether circles stay circles. */
export function isSimilarityMatrix([a, b, c, d]: Affine): boolean {
  const [first, second] = [Math.hypot(a, b), Math.hypot(c, d)];
  return (
    first > 0 && Math.abs(first - second) <= tolerance * first && Math.abs(a * c + b * d) <= tolerance * first * second
  );
}
