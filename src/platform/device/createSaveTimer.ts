import type { Clock } from '../Clock';

/** Milliseconds. The device then has the work within another second. */
const longestWaitMs = 2000;

/**
 * Has work saved once it rests, and also while it goes on: whoever never stops loses no more than the last seconds when their page ends unasked.
 * What somebody has in the hand isn't done, and is waited for.
 */
export function createSaveTimer(clock: Clock, save: () => void, isHeld = () => false) {
  /** When the first change came that isn't saved. */
  let since: number | undefined;
  let cancelWait: (() => void) | undefined;

  function waitFor(delayMs: number): void {
    cancelWait?.();
    cancelWait = clock.after(delayMs, () => {
      if (isHeld()) return waitFor(50);
      cancel();
      save();
    });
  }

  function cancel(): void {
    cancelWait?.();
    cancelWait = undefined;
    since = undefined;
  }

  return {
    /** Hears of a change, after which `pauseMs` without another one count as a rest. */
    noteChange(pauseMs: number): void {
      since ??= clock.now();
      waitFor(Math.max(0, Math.min(pauseMs, since + longestWaitMs - clock.now())));
    },
    cancel,
    isWaiting: () => cancelWait !== undefined,
  };
}
