import type { OpenStep } from '#design/editor';

/** Does something as a part of an open step. When it fails, the whole step is taken back. */
export function runOrCancel(step: OpenStep, work: () => void): void {
  orCancel(step, () => step.run(work));
}

/** The same for what is only held over the design until later. */
export function orCancel(step: OpenStep, work: () => void): void {
  try {
    work();
  } catch (failure) {
    step.cancel();
    throw failure;
  }
}
