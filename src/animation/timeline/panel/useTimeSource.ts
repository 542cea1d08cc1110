import { useSyncExternalStore } from 'react';
import type { TimeSource } from './TimeSource';

/** Something plain that depends on the time. Only a new answer draws the component again. */
export function useTimeSource<Answer extends string | number | boolean | undefined>(
  time: TimeSource,
  read: (time: number) => Answer,
): Answer {
  return useSyncExternalStore(time.subscribe, () => read(time.now()));
}
