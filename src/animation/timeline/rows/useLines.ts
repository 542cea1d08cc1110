import { useMemo } from 'react';
import { useOwner, useTimeline } from '../panel/useTimeline';
import { lineHeightsFor } from './lineHeights';
import { type TimelineLine, timelineLines } from './timelineLines';

/** All lines of the overview. The selected layer shows its properties, too, unless people have closed them or choose several layers. */
export function useLines(isTouch: boolean, isNarrow: boolean): readonly TimelineLine[] {
  const layers = useOwner(({ project }) => project.layers);
  const selected = useOwner((input) => (input.layerSelection ? null : input.selected));
  const opened = useTimeline((state) => state.expanded);
  const folded = useTimeline((state) => state.folded);
  const collapsed = useTimeline((state) => state.collapsed);
  const filters = useTimeline((state) => state.filters);
  return useMemo(() => {
    const expanded = selected === null || selected === folded ? opened : new Set([...opened, selected]);
    return timelineLines(layers, { expanded, collapsed, filters }, lineHeightsFor(isTouch, isNarrow));
  }, [layers, selected, opened, folded, collapsed, filters, isTouch, isNarrow]);
}
