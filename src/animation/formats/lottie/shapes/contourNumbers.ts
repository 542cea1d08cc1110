import type { BezierContour } from '#basics';

/** All numbers of a contour in a row, for comparing many of them. */
export function contourNumbers({ v, i, o }: BezierContour): Float64Array {
  const numbers = new Float64Array(6 * v.length);
  let next = 0;
  for (const vectors of [v, i, o])
    for (const vector of vectors) {
      numbers[next++] = vector[0];
      numbers[next++] = vector[1];
    }
  return numbers;
}
