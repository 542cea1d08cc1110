export interface Clock {
  /** Milliseconds. */
  now(): number;
  /** Runs something once after some milliseconds; the result cancels that. */
  after(delayMs: number, run: () => void): () => void;
}

/** The clock of this page. */
export const pageClock: Clock = {
  now: () => performance.now(),
  after(delayMs, run) {
    const timer = setTimeout(run, delayMs);
    return () => clearTimeout(timer);
  },
};
