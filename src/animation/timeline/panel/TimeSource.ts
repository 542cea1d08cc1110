/**
 * A time that changes many times a second, told to those who draw it without a new rendering of everybody else.
 * For a store: `{ now: () => store.getState().time, subscribe: store.subscribe }`, made once.
 */
export interface TimeSource {
  /** Seconds. */
  now(): number;
  /** Calls back after every change, and perhaps also without one. The result ends it. */
  subscribe(onChange: () => void): () => void;
}
