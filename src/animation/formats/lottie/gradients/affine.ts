import type { Vector } from '#animation/document';

/** An affine transform a, b, c, d, e, f, as a gradient has it. */
export type Affine = readonly number[];

/** Relative differences up to this are none. */
export const tolerance = 1e-10;

export function applyAffine([a, b, c, d, e, f]: Affine, [x, y]: Vector): Vector {
  return [a * x + c * y + e, b * x + d * y + f];
}

/** The same for a direction, which has a length and no place. */
export function turnAffine([a, b, c, d]: Affine, [x, y]: Vector): Vector {
  return [a * x + c * y, b * x + d * y];
}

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
