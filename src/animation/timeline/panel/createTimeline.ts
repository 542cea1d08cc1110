import { createStore } from 'zustand/vanilla';
import { snapToFrame } from '#animation/document';
import { createEffectKeys } from '../effects/workspace/createEffectKeys';
import { createKeyDrag } from '../keys/createKeyDrag';
import { createLayerChoice } from '../rows/createLayerChoice';
import { createScrubbing } from '../ruler/createScrubbing';
import { createModes, isOverviewMode } from './createModes';
import { createMovers } from './createMovers';
import { followOwner } from './followOwner';
import { publishView } from './publishView';
import { timeAxisOf, viewCenterOf } from './TimeAxis';
import type { TimelineCore } from './TimelineCore';
import type { TimelinePanelProps } from './TimelinePanelProps';
import type { TimelineState } from './TimelineState';
import type { TimeSource } from './TimeSource';

export type Timeline = ReturnType<typeof createTimeline>;

/** The headless half of a timeline: its view, its modes, and what hands do on it. */
export function createTimeline(input: TimelinePanelProps) {
  const key = input.selectedKeys.at(-1);
  const store = createStore<TimelineState>(() => ({
    mode: input.selected ? 'layer' : 'layers',
    expanded: new Set(input.selected ? [input.selected] : []),
    collapsed: new Set(),
    filters: {},
    activeProperties: key ? { [key.layerId]: key.property } : {},
    isCurveOpen: false,
    isKeyEditorOpen: false,
    dockGroup: 'position',
    effect: null,
    keyMenu: null,
    snapGuide: null,
    zoom: 1,
    centerTime: null,
    holdTime: null,
    width: 370,
    height: 0,
  }));

  const core: TimelineCore = {
    store,
    input,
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
    xOf(time) {
      const { centerLine, pixelsPerSecond } = core.axis();
      return centerLine + (time - core.center()) * pixelsPerSecond;
    },
    seek(time) {
      const { fps, duration } = core.input.project;
      core.input.onTime(snapToFrame(time, fps, duration));
    },
  };

  const modes = createModes(core);
  const keyDrag = createKeyDrag(core, modes);
  const effectKeys = createEffectKeys(core);
  const choice = createLayerChoice(core);
  const scrubbing = createScrubbing(core, choice);
  const movers = createMovers();
  let followed = input;

  return {
    core,
    store,
    modes,
    keyDrag,
    effectKeys,
    choice,
    scrubbing,
    movers,

    /** Keeps everything in its place while time goes on, and tells others about the view. The result ends that. */
    start(time: TimeSource): () => void {
      const stops = [store.subscribe(movers.placeAll), time.subscribe(movers.placeAll), publishView(core)];
      return () => {
        for (const stop of stops) stop();
      };
    },

    /** Answers to what the owner has changed since the last call. */
    follow() {
      const before = followed;
      followed = core.input;
      if (before !== followed) followOwner(core, modes, keyDrag, before);
      movers.placeAll();
    },
  };
}
