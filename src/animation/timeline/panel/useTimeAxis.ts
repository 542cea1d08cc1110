import { useMemo } from 'react';
import { isOverviewMode } from './createModes';
import { type TimeAxis, timeAxisOf } from './TimeAxis';
import { useOwner, useTimeline } from './useTimeline';

/** How time lies across the tracks, for components that are drawn anew when that changes. */
export function useTimeAxis(): TimeAxis {
  const duration = useOwner(({ project }) => project.duration);
  const width = useTimeline((state) => state.width);
  const zoom = useTimeline((state) => state.zoom);
  const isOverview = useTimeline((state) => isOverviewMode(state.mode));
  return useMemo(() => timeAxisOf(width, zoom, duration, isOverview), [width, zoom, duration, isOverview]);
}
