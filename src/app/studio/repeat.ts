import type { Clock } from '#platform';

/** Runs something after every interval until the result is called. */
export function repeat(clock: Clock, intervalMs: number, run: () => unknown): () => void {
  let cancel: () => void;
  const wait = () => {
    cancel = clock.after(intervalMs, () => {
      wait();
      run();
    });
  };
  wait();
  return () => cancel();
}
