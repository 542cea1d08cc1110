import { useCallback, useSyncExternalStore } from 'react';
import { useStore } from 'zustand';
import { useShallow } from 'zustand/react/shallow';
import { createStoreContext } from '#platform/ui';
import type { Timeline } from './createTimeline';
import type { TimelineCore, TimelineInput } from './TimelineCore';
import type { TimelineState } from './TimelineState';

/** The timeline around the component, or with a selector what the component shows of its state. */
export const [TimelineProvider, useTimeline] = createStoreContext<Timeline, TimelineState>();

/** What the component shows of all that the timeline's owner has. Only a new slice, or another field in it, draws the component again. */
export function useOwner<Slice>(selector: (input: TimelineInput, core: TimelineCore) => Slice): Slice {
  const { core } = useTimeline();
  return useStore(
    core.owner.shown,
    useShallow(() => selector(core.input, core)),
  );
}

/** Something plain that depends on the current time, or on where the tracks lie. Only a new answer draws the component again. */
export function useAtTime<Answer extends string | number | boolean | undefined>(
  read: (time: number, core: TimelineCore) => Answer,
): Answer {
  const { core, store } = useTimeline();
  const { time, shown } = core.owner;
  const subscribe = useCallback(
    (onChange: () => void) => {
      const stops = [time, store, shown].map((source) => source.subscribe(onChange));
      return () => {
        for (const stop of stops) stop();
      };
    },
    [time, store, shown],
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
