import { useState } from 'react';
import type { TimeSource } from '#animation/timeline/ui';
import { useEditor } from '../useEditor';

/** The current time for panels that move with it without being drawn again. */
export function useTimeSource(): TimeSource {
  const { store } = useEditor();
  const [time] = useState<TimeSource>(() => ({
    now: () => store.getState().time,
    subscribe: (onChange) =>
      store.subscribe((state, before) => {
        if (state.time !== before.time) onChange();
      }),
  }));
  return time;
}
