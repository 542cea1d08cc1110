/*
 * Keeps a time that moves only through `pass`, which runs the timers that fall due on the way.
 */
import type { Clock } from '../Clock';

export interface TestClock extends Clock {
  /** Lets time pass; what is due runs in its order. */
  pass(milliseconds: number): void;
}

export function createTestClock(): TestClock {
  const timers = new Set<{ at: number; run: () => void }>();
  let now = 0;
  return {
    now: () => now,
    after(delayMs, run) {
      const timer = { at: now + delayMs, run };
      timers.add(timer);
      return () => timers.delete(timer);
    },
    pass(milliseconds) {
      const end = now + milliseconds;
      // Timers are looked up afresh each round, since a run may add or cancel some: if one due at
      // 10 sets another 10 later, `pass(25)` runs both, at 10 and 20, then stops at 25.
      for (;;) {
        const [next] = [...timers].filter(({ at }) => at <= end).sort((a, b) => a.at - b.at);
        if (!next) break;
        timers.delete(next);
        now = next.at;
        next.run();
      }
      now = end;
    },
  };
}
