/*
 * Works on 2 by 3 transforms kept as plain objects, taking the last row as 0, 0, 1. Points are
 * mapped back by inverting the transform on each call.
 */
import type { Matrix } from '#basics';
import type { AffineTransform } from '../paints/Paint';
import type { Point } from './Point';

const identity: AffineTransform = { m00: 1, m01: 0, m02: 0, m10: 0, m11: 1, m12: 0 };

export function isIdentityAffine({ m00, m01, m02, m10, m11, m12 }: AffineTransform): boolean {
  return m00 === 1 && m01 === 0 && m02 === 0 && m10 === 0 && m11 === 1 && m12 === 0;
}

/** The identity where nothing leads back. */
export function invertAffine({ m00, m01, m02, m10, m11, m12 }: AffineTransform): AffineTransform {
  const determinant = m00 * m11 - m01 * m10;
  // Negated so that a NaN determinant gives the identity too.
  if (!(Math.abs(determinant) >= 1e-12)) return { ...identity };
  const [a, b, c, d] = [m11 / determinant, -m01 / determinant, -m10 / determinant, m00 / determinant];
  // The offset is undone after the scale: m00 = 2 with m02 = 10 gives a = 0.5 and an offset of -5,
  // so 10 leads back to 0.
  return { m00: a, m01: b, m02: -(a * m02 + b * m12), m10: c, m11: d, m12: -(c * m02 + d * m12) };
}

export function applyAffine({ m00, m01, m02, m10, m11, m12 }: AffineTransform, { x, y }: Point): Point {
  return { x: m00 * x + m01 * y + m02, y: m10 * x + m11 * y + m12 };
}

export function applyInverseAffine(transform: AffineTransform, point: Point): Point {
  return applyAffine(invertAffine(transform), point);
}

export function affineToMatrix({ m00, m01, m02, m10, m11, m12 }: AffineTransform): Matrix {
  return [m00, m01, m02, m10, m11, m12, 0, 0, 1];
}
