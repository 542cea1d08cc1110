import { type RefObject, useLayoutEffect } from 'react';
import { isOverviewMode } from '../panel/createModes';
import { isWide } from '../panel/TimeAxis';
import { useTimeline } from '../panel/useTimeline';
import { useElementSize } from '../useElementSize';

/** Tells the timeline how much room its tracks have. */
export function useAreaSize(area: RefObject<HTMLElement | null>): void {
  const { store } = useTimeline();
  const isOverview = useTimeline((state) => isOverviewMode(state.mode));
  const { width, height } = useElementSize(area, none);
  useLayoutEffect(() => {
    if (width) store.setState({ width: widthOfTracks(width, isOverview), height });
  }, [store, width, height, isOverview]);
}

const none = { width: 0, height: 0 };

/** The last key needs room beside the panel's edge. A single row on a phone has it, as its playhead stands below the play button. */
function widthOfTracks(width: number, isOverview: boolean): number {
  return isOverview || isWide(width - 16) ? width - 16 : width;
}
