import { useEffect, useLayoutEffect } from 'react';
import type { RevealRequest } from './createModes';
import type { Timeline } from './createTimeline';

/** What comes from elsewhere on the page: requests to show properties, and whatever ends the drag of a key. */
export function useInterruptions({ core, modes, keyDrag, effectKeys, choice }: Timeline): void {
  useEffect(() => {
    const listening = new AbortController();
    const { signal } = listening;
    const cancel = () => {
      keyDrag.cancel();
      effectKeys.cancel();
    };
    addEventListener('brindlarc-flush-request', cancel, { signal, capture: true });
    addEventListener('brindlarc-native-control-activate', cancel, { signal, capture: true });
    document.addEventListener('visibilitychange', () => document.hidden && cancel(), { signal });
    addEventListener(
      'brindlarc-editor-gesture-cancel',
      (event) => {
        const { projectId = core.input.project.id } =
          (event as CustomEvent<{ projectId?: string } | null>).detail ?? {};
        if (projectId === core.input.project.id) cancel();
      },
      { signal },
    );
    addEventListener(
      'brindlarc:timeline-reveal',
      (event) => {
        cancel();
        modes.reveal((event as CustomEvent<RevealRequest>).detail);
      },
      { signal },
    );
    return () => listening.abort();
  }, [core, modes, keyDrag, effectKeys]);

  useLayoutEffect(
    () => () => {
      choice.cancel();
      keyDrag.cancel();
      effectKeys.cancel();
    },
    [choice, keyDrag, effectKeys],
  );
}
