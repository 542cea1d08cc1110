/*
 * Makes a rectangle without paint, lets `overrides` replace any of its fields, and places it by
 * the operations.
 */
import { createLayer, type Layer } from '#animation/document';
import type { LottieScope } from './LottieReading';
import { restingValue } from './values/AnimatedValue';
import { applyTransformOperations } from './values/applyTransformOperations';
import type { TransformOperation } from './values/TransformOperation';

/** A rectangle whose upper left corner lies where the steps put (0, 0). */
export function plainBox(
  target: LottieScope['target'],
  width: number,
  height: number,
  operations: readonly TransformOperation[],
  overrides: Partial<Layer>,
): Layer {
  const box = createLayer('rectangle', target, {
    ...{ x: 0, y: 0, width, height, cornerRadius: 0, fill: 'none', stroke: 'none' },
    ...overrides,
  });
  // Moves from the corner, which the operations place, to the middle, by which the layer is
  // placed: (100, 50) for a box of 200 by 100. It comes last, so that rotation and scale act on
  // this shift too.
  const toMiddle: TransformOperation = {
    kind: 'translate',
    values: [restingValue(width / 2), restingValue(height / 2)],
  };
  return applyTransformOperations(box, [...operations, toMiddle]);
}
