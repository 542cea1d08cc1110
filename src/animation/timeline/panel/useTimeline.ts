import { useCallback, useSyncExternalStore } from 'react';
import { createStoreContext } from '#platform/ui';
import type { Timeline } from './createTimeline';
import type { TimelineCore } from './TimelineCore';
import type { TimelineState } from './TimelineState';

/**
 * The timeline around the component, or with a selector what the component shows of its state. The owner's values in `core.input` are
 * the latest whenever the panel is drawn: what is remembered with `memo` must get those that it shows as its own.
 */
export const [TimelineProvider, useTimeline] = createStoreContext<Timeline, TimelineState>();

/** Something plain that depends on the current time, or on where the tracks lie. Only a new answer draws the component again. */
export function useAtTime<Answer extends string | number | boolean | undefined>(
  read: (time: number, core: TimelineCore) => Answer,
): Answer {
  const { core, store } = useTimeline();
  const { time } = core.input;
  const subscribe = useCallback(
    (onChange: () => void) => {
      const stops = [time.subscribe(onChange), store.subscribe(onChange)];
      return () => {
        for (const stop of stops) stop();
      };
    },
    [time, store],
  );
  return useSyncExternalStore(subscribe, () => read(time.now(), core));
}

/** For the `ref` of an element that keeps to a place in the track area, in pixels, while time goes on. */
export function useHeldAt(x: (core: TimelineCore) => number): (element: Moved | null) => (() => void) | undefined {
  const { core, movers } = useTimeline();
  // Without a memory on purpose: a new rendering may mean a new place.
  return (element) => (element ? movers.hold(element, () => x(core)) : undefined);
}

type Moved = HTMLElement | SVGElement;
