import { type RefObject, useLayoutEffect } from 'react';
import { useTimeline } from '../panel/useTimeline';
import { useElementSize } from '../useElementSize';

/** Tells the timeline how much room its tracks have. */
export function useAreaSize(area: RefObject<HTMLElement | null>): void {
  const { store } = useTimeline();
  const { width, height } = useElementSize(area, none);
  useLayoutEffect(() => {
    // Beside the edge of a wide panel the last key needs room.
    if (width) store.setState({ width: width < 716 ? width : width - 16, height });
  }, [store, width, height]);
}

const none = { width: 0, height: 0 };
