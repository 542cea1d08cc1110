import type { OpenStep } from '#design/editor';

/** Does something as a part of an open step. When it fails, the whole step is taken back. */
export function runOrCancel(step: OpenStep, work: () => void): void {
  try {
    step.run(work);
  } catch (failure) {
    step.cancel();
    throw failure;
  }
}
