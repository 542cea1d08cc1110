/*
 * Measures how far painted paths reach along a repeating gradient. At each time, the control
 * points are led back into the gradient's coordinates and turned into a parameter that grows by 1
 * with each period. The least and greatest parameter, rounded outwards, give the range. For
 * strokes, the points are first moved outwards by as far as the stroke may reach.
 */
import { type CompositionFrame, type Layer, type LayerGradient, propertyValueAt } from '#animation/document';
import { applyAffine, invertAffine, type Vector } from '#basics';
import type { PathItem } from '../LottieDocument';
import { controlPoints } from '../shapes/controlPoints';
import { preparedPathAt } from '../shapes/preparedPathAt';
import { gradientMatrixAt } from './gradientMatrixAt';

const mostPeriods = 128;

/** Which repetitions of a gradient the painted shapes reach at these times: from `first` up to, and without, `end`. */
export function gradientPeriods(
  layer: Layer,
  gradient: LayerGradient,
  kind: 'fill' | 'stroke',
  { fps }: CompositionFrame,
  paths: PathItem[],
  times: number[],
): [first: number, end: number] {
  // Beyond its ends, such a gradient only continues its outer colours, so one period does.
  if (gradient.spread === 'pad') return [0, 1];
  let [least, most] = [Infinity, -Infinity];
  for (const time of times) {
    const inverse = invertAffine(gradientMatrixAt(layer, gradient, time));
    const reach = kind === 'stroke' ? strokeReachAt(layer, time) : 0;
    for (const path of paths)
      for (const [x, y] of controlPoints(preparedPathAt(path, time, fps)))
        for (const [sideX, sideY] of reach > 0 ? corners : middle) {
          const point = applyAffine(inverse, [x + sideX * reach, y + sideY * reach]);
          const parameter = gradientParameterAt(gradient, point);
          least = Math.min(least, parameter);
          most = Math.max(most, parameter);
        }
  }
  // Without a single point, the limits are still infinite; one period is the answer then.
  if (!Number.isFinite(least) || !Number.isFinite(most)) return [0, 1];
  // Linear parameters from -0.4 to 2.3 give [-1, 3], which is four periods. A radial gradient has
  // nothing before its focal point and starts at 0.
  const first = gradient.type === 'radial' ? 0 : Math.floor(least);
  // At least one period remains, also where all points lie at 2 exactly: floor and ceiling are
  // both 2, and the end becomes 3.
  const end = Math.max(first + 1, Math.ceil(most));
  if (end - first > mostPeriods)
    throw new Error(
      `«${layer.name}»: SVG ${gradient.spread} gradient requires more than 128 periods; enlarge its gradient before vector export.`,
    );
  return [first, end];
}

/**
 * A fill reaches no further than its points, so each is taken once, unmoved.
 */
const middle: Vector[] = [[0, 0]];
const corners: Vector[] = [
  [-1, -1],
  [1, -1],
  [1, 1],
  [-1, 1],
];

function strokeReachAt(layer: Layer, time: number): number {
  const half = Math.max(0, propertyValueAt(layer, 'strokeWidth', time)) / 2;
  // A mitred corner may stick out by half the width times the limit: width 10 and limit 4 give 20.
  // Otherwise the corner of a square cap is the furthest, at 5 × √2, about 7.07. A limit that is
  // absent or 0 counts as 4.
  return half * (layer.strokeLinejoin === 'miter' ? Math.max(1, layer.strokeMiterlimit || 4) : Math.SQRT2);
}

/** How far along the gradient a point of its own coordinates lies: 0 where its first period begins, 1 where it ends. */
function gradientParameterAt({ type, coordinates }: LayerGradient, [x, y]: Vector): number {
  if (type === 'linear') {
    const [x1, y1, x2, y2] = coordinates;
    const [axisX, axisY] = [x2 - x1, y2 - y1];
    // The point is projected onto the axis: with an axis from 0 to 100, x = 250 gives 2.5.
    return ((x - x1) * axisX + (y - y1) * axisY) / (axisX ** 2 + axisY ** 2);
  }
  const [centreX, centreY, radius, focalX, focalY] = coordinates;
  const [pointX, pointY] = [x - focalX, y - focalY];
  const [shiftX, shiftY] = [centreX - focalX, centreY - focalY];
  // Positive only while the focal point lies inside the circle, which the check before the export
  // ensures.
  const room = radius ** 2 - shiftX ** 2 - shiftY ** 2;
  const along = pointX * shiftX + pointY * shiftY;
  // The circle of parameter t has its centre at t times the shift from the focal point and t times
  // the radius. This is the root of that quadratic equation which isn't negative. With radius 10,
  // no shift and a point 20 away, it is √(100 × 400) / 100 = 2.
  return (-along + Math.sqrt(along ** 2 + room * (pointX ** 2 + pointY ** 2))) / room;
}
