import type { LayerGradient } from '#animation/document';
import { type Affine, applyAffine, type Vector } from '#basics';
import { still } from '../shapes/shapeItems';

/** The circle on which the last period of a radial gradient ends, with its focal point, as `matrix` places them. */
export function radialCircle(
  { coordinates }: LayerGradient,
  [, end]: [first: number, end: number],
  matrix: Affine = [1, 0, 0, 1, 0, 0],
) {
  const [x, y, radius, focalX, focalY] = coordinates;
  const centre: Vector = [focalX + (x - focalX) * end, focalY + (y - focalY) * end];
  const [centreX, centreY] = applyAffine(matrix, centre);
  const [placedX, placedY] = applyAffine(matrix, [focalX, focalY]);
  const reach = radius * end * Math.hypot(matrix[0], matrix[1]);
  return {
    s: still([centreX, centreY]),
    e: still([centreX + reach, centreY]),
    h: still((Math.hypot(placedX - centreX, placedY - centreY) / reach) * 100),
    a: still((Math.atan2(placedY - centreY, placedX - centreX) * 180) / Math.PI),
  };
}
