import type { AnimationProject } from '#animation/document';
import { memoryHeldBy } from './memoryHeldBy';
import { StepEdit, type UndoStep } from './UndoStep';

const mostSteps = 80;
const mostBytes = 32 * 1024 * 1024;

/** The stack, oldest step first, with one more on top. Old steps go when there are too many or they hold too much memory. */
export function boundedUndoPush(
  stack: readonly UndoStep[],
  step: AnimationProject,
  limit = mostBytes,
): readonly UndoStep[] {
  const steps = [...stack.slice(1 - mostSteps), step];
  const counted = new Set<object>();
  let bytes = 0;
  for (let k = steps.length - 1; k >= 0; k--) {
    const held = steps[k];
    for (const project of held instanceof StepEdit ? [held.from, held.to] : [held])
      bytes += memoryHeldBy(project, counted);
    if (bytes > limit && k < steps.length - 1) return steps.slice(k + 1);
  }
  return steps;
}
