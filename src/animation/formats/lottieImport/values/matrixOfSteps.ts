/*
 * Turns transform operations into one matrix from their resting values. Keys are not looked at, so
 * isAtRest has to hold for the result to be true at all times.
 */
import type { Affine } from '../../lottie/gradients/affine';
import { identity, joinTransforms, readTransformList, scaling, translation } from '../../svg/geometry/transforms';
import { isConstant } from './AnimatedValue';
import type { TransformOperation } from './TransformOperation';

export function isAtRest({ values }: TransformOperation): boolean {
  return values.every((value) => isConstant(value));
}

/** What resting steps do together. */
export function matrixOfSteps(steps: readonly TransformOperation[]): Affine {
  return steps.reduce((whole, step) => joinTransforms(whole, matrixOfStep(step)), identity);
}

function matrixOfStep({ kind, values }: TransformOperation): Affine {
  const [first, second] = values.map(({ value }) => value);
  if (kind === 'translate') return translation(first, second);
  if (kind === 'scale') return scaling(first, second);
  if (kind === 'rotate') return readTransformList(`rotate(${first})`);
  // The rightmost entry acts first: the axis is turned onto the x axis, skewed along it and turned
  // back. Amount 20 with axis 0 is just skewX(-20).
  return readTransformList(`rotate(${-second}) skewX(${-first}) rotate(${second})`);
}
