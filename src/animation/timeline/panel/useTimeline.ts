import { useCallback, useSyncExternalStore } from 'react';
import { useStore } from 'zustand';
import { useShallow } from 'zustand/react/shallow';
import { createStoreContext } from '#platform/ui';
import type { Timeline } from './createTimeline';
import type { TimelineCore, TimelineInput } from './TimelineCore';
import type { TimelineState } from './TimelineState';

/** The timeline around the component, or with a selector what the component shows of its state. */
export const [TimelineProvider, useTimeline] = createStoreContext<Timeline, TimelineState>();

/** What the timeline's owner shows and can be asked for, or the slice of it that the component needs. */
export function useOwner(): TimelineInput;
export function useOwner<Slice>(selector: (input: TimelineInput) => Slice): Slice;
export function useOwner<Slice>(selector?: (input: TimelineInput) => Slice): TimelineInput | Slice {
  const { core } = useTimeline();
  return useStore(
    core.owner.shown,
    useShallow(() => (selector ? selector(core.input) : core.input)),
  );
}

/** Something plain that depends on the current time, or on where the tracks lie. Only a new answer draws the component again. */
export function useAtTime<Answer extends string | number | boolean | undefined>(
  read: (time: number, core: TimelineCore) => Answer,
): Answer {
  const { core, store } = useTimeline();
  const { time } = core.owner;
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
