import { createContext, useCallback, useContext, useSyncExternalStore } from 'react';
import { useStore } from 'zustand';
import type { Timeline } from './createTimeline';
import type { TimelineCore } from './TimelineCore';
import type { TimelineState } from './TimelineState';

const TimelineContext = createContext<Timeline | null>(null);

/** Gives the timeline to all components below it. */
export const TimelineProvider = TimelineContext.Provider;

/**
 * The timeline around the component; with a selector, what the component shows of its state. The owner's values in `core.input` are
 * the latest whenever the panel is drawn: what is remembered with `memo` must get those that it shows as its own.
 */
export function useTimeline(): Timeline;
export function useTimeline<Slice>(selector: (state: TimelineState) => Slice): Slice;
export function useTimeline<Slice>(selector?: (state: TimelineState) => Slice): Timeline | Slice {
  const timeline = useContext(TimelineContext);
  if (!timeline) throw new Error('This component stands outside the timeline.');
  const slice = useStore(timeline.store, selector ?? nothing);
  return selector ? (slice as Slice) : timeline;
}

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

function nothing(): undefined {}
