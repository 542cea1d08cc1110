import type { AnimationProject } from '#animation/document';
import { memoryHeldBy } from './memoryHeldBy';

const mostSteps = 80;
const mostBytes = 32 * 1024 * 1024;

/** The stack, oldest step first, with one more on top. Old steps go when there are too many or they hold too much memory. */
export function boundedUndoPush(
  stack: readonly AnimationProject[],
  step: AnimationProject,
  limit = mostBytes,
): readonly AnimationProject[] {
  const steps = [...stack.slice(1 - mostSteps), step];
  const counted = new Set<object>();
  let bytes = 0;
  for (let k = steps.length - 1; k >= 0; k--) {
    bytes += memoryHeldBy(steps[k], counted);
    if (bytes > limit && k < steps.length - 1) return steps.slice(k + 1);
  }
  return steps;
}
