/*
 * Multiplies steps into one matrix, keeping their order from outermost to innermost.
 */
import { type Affine, identity, joinAffines, rotation, scaling, skewing, translation } from '#basics';
import type { TransformStep } from './TransformStep';

/** What resting steps do together. */
export function matrixOfSteps(steps: readonly TransformStep[]): Affine {
  return steps.reduce((whole, step) => joinAffines(whole, matrixOfStep(step)), identity);
}

function matrixOfStep({ kind, values }: TransformStep): Affine {
  // Only the resting value is read and keys are ignored, so callers must pass steps without keys.
  // A rotation leaves second undefined.
  const [first, second] = values.map(({ value }) => value);
  if (kind === 'translate') return translation(first, second);
  if (kind === 'scale') return scaling(first, second);
  if (kind === 'rotate') return rotation(first);
  return skewing(first, second);
}
