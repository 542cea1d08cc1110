export interface Clock {
  /** Milliseconds. */
  now(): number;
  /** Runs something once after some milliseconds; the result cancels that. */
  after(delayMs: number, run: () => void): () => void;
}
