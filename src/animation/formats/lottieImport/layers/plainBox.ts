/*
 * Makes a rectangle without paint, lets `overrides` add a fill or a composition, and places it by
 * the steps.
 */
import { createLayer, type Layer } from '#animation/document';
import { restingValue } from '../keys/AnimatedValue';
import type { LottieScope } from '../LottieReading';
import { applyTransformSteps } from '../transforms/applyTransformSteps';
import type { TransformStep } from '../transforms/TransformStep';

/** A rectangle whose upper left corner lies where the steps put (0, 0). */
export function plainBox(
  target: LottieScope['target'],
  width: number,
  height: number,
  steps: readonly TransformStep[],
  overrides: Partial<Layer>,
): Layer {
  const box = createLayer('rectangle', target, {
    x: 0,
    y: 0,
    width,
    height,
    cornerRadius: 0,
    fill: 'none',
    stroke: 'none',
    ...overrides,
  });
  // The steps place the box's corner, but a layer is placed by its middle. A box of 200 by 100 is
  // therefore shifted by (100, 50), as the last and innermost step.
  const toMiddle: TransformStep = {
    kind: 'translate',
    values: [restingValue(width / 2), restingValue(height / 2)],
  };
  return applyTransformSteps(box, [...steps, toMiddle]);
}
