/*
 * Builds one timeline around an owner: a store for view state, a shared `core`, and the parts that
 * handle modes, drags, layer choice and scrubbing. Those parts get the same `core`, except the
 * movers, and read the owner through `core.input`, so they see its latest state and not a copy
 * from when they were made. Nothing is subscribed until `start` runs, and the function it returns
 * undoes those subscriptions.
 */
import { snapToFrame } from '#animation/document';
import { createEffectKeys } from '../effects/workspace/createEffectKeys';
import { createKeyDrag } from '../keys/createKeyDrag';
import { createBarDrag } from '../rows/createBarDrag';
import { createLayerChoice } from '../rows/createLayerChoice';
import { createScrubbing } from '../ruler/createScrubbing';
import { createModes, isOverviewMode } from './createModes';
import { createMovers } from './createMovers';
import { createTimelineStore } from './createTimelineStore';
import { dropHiddenKeys } from './dropHiddenKeys';
import { followOwner } from './followOwner';
import { publishView } from './publishView';
import { timeAxisOf, viewCenterOf } from './TimeAxis';
import type { TimelineCore, TimelineInput } from './TimelineCore';
import type { ShownInTimeline, TimelineOwner } from './TimelineOwner';
import { withoutEditing } from './withoutEditing';

export type Timeline = ReturnType<typeof createTimeline>;

/** The headless half of a timeline: its view, its modes, and what hands do on it. */
export function createTimeline(owner: TimelineOwner) {
  const { shown, time, ...operations } = owner;
  let input: TimelineInput | undefined;
  let inputOf: ShownInTimeline | undefined;
  const store = createTimelineStore(owner);

  const core: TimelineCore = {
    store,
    owner,
    get input() {
      const now = shown.getState();
      // The merged input is kept until the owner's state is another object, so repeated reads
      // between two changes give the same object. Read-only is decided again with each rebuild.
      if (!input || inputOf !== now)
        input = { ...(now.readOnly ? withoutEditing(operations) : operations), ...now, time };
      inputOf = now;
      return input;
    },
    area: null,
    layer: () => core.input.project.layers.find(({ id }) => id === core.input.selected),
    axis() {
      const { width, zoom, mode } = store.getState();
      return timeAxisOf(width, zoom, core.input.project.duration, isOverviewMode(mode));
    },
    center() {
      const { holdTime, centerTime } = store.getState();
      return viewCenterOf(core.axis(), holdTime ?? core.input.time.now(), centerTime);
    },
    // With the center line at 200 pixels, 50 pixels per second and 2 seconds at the center, a time
    // of 3 seconds lies at 200 + (3 - 2) * 50 = 250.
    xOf(time) {
      const { centerLine, pixelsPerSecond } = core.axis();
      return centerLine + (time - core.center()) * pixelsPerSecond;
    },
    dropKeys() {
      if (core.input.selectedKeys.length) core.input.onSelectKeys([]);
    },
    seek(time) {
      const { fps, duration } = core.input.project;
      core.input.onTime(snapToFrame(time, fps, duration));
    },
  };

  const modes = createModes(core);
  const keyDrag = createKeyDrag(core, modes);
  const effectKeys = createEffectKeys(core);
  const barDrag = createBarDrag(core);
  const choice = createLayerChoice(core);
  const scrubbing = createScrubbing(core, choice);
  const movers = createMovers();
  // A panel that is opened anew shows the key that is selected.
  const key = core.input.selectedKeys.at(-1);
  if (key?.effectId !== undefined) modes.showKey(key);

  return {
    core,
    store,
    modes,
    keyDrag,
    effectKeys,
    barDrag,
    choice,
    scrubbing,
    movers,

    /** Keeps everything in its place while time goes on, follows the owner and tells others about the view. The result ends that. */
    start(): () => void {
      // `publishView` looks for `core.area` at once to listen for scrolling, so the area must be
      // set before `start` is called.
      const stops = [
        shown.subscribe((_, before) => followOwner(core, modes, keyDrag, before)),
        store.subscribe((now, before) => dropHiddenKeys(core, now, before)),
        store.subscribe(movers.placeAll),
        time.subscribe(movers.placeAll),
        publishView(core),
      ];
      return () => {
        for (const stop of stops) stop();
      };
    },
  };
}
