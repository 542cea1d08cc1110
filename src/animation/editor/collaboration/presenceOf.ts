/*
 * Reduces the editor's state to a plain record, which can be compared with the last one sent so
 * that only real changes go out.
 */
import type { AnimationEditorState } from '../AnimationEditorState';
import type { SharedPlace } from './EditorSession';

/** What the others are told about the place at which this user works. */
export function presenceOf(state: AnimationEditorState): SharedPlace {
  const { compositionId, time, view, selectedLayerId, selectedKeys, timelineView, zoom, playing } = state;
  const property = selectedKeys.at(-1)?.property ?? timelineView.property;
  return {
    compositionId,
    timeTick: Math.round(time * view.fps * ticksPerFrame),
    selectedLayerId,
    ...(property && { property }),
    panel: state.activePanel,
    timeline: timelineView,
    timelineZoom: timelineView.zoom,
    timelineScroll: timelineView.scrollTop,
    preview: { x: 0, y: 0, zoom },
    playing,
  };
}

/**
 * At 30 fps, 0.5 s is 0.5 * 30 * 1,000,000 = 15,000,000 ticks, which is frame 15. Whoever reads
 * ticks has to divide by the same number.
 */
export const ticksPerFrame = 1_000_000;
