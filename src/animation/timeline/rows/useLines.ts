/*
 * Joins the owner's layers and selection with the timeline's own state into the list of lines, and
 * lays it out again only when one of these or the kind of screen changes.
 */
import { useMemo } from 'react';
import { useOwner, useTimeline } from '../panel/useTimeline';
import { lineHeightsFor } from './lineHeights';
import { openLayers, type TimelineLine, timelineLines } from './timelineLines';

/** All lines of the overview. */
export function useLines(isTouch: boolean, isNarrow: boolean): readonly TimelineLine[] {
  const layers = useOwner(({ project }) => project.layers);
  const selected = useOwner((input) => input.selected);
  const layerSelection = useOwner((input) => input.layerSelection);
  const expanded = useTimeline((state) => state.expanded);
  const folded = useTimeline((state) => state.folded);
  const collapsed = useTimeline((state) => state.collapsed);
  const filters = useTimeline((state) => state.filters);
  return useMemo(() => {
    // The selected layer is opened only for this layout, not in the stored `expanded`, so it
    // closes again once another is selected.
    const open = openLayers({ expanded, folded }, { selected, layerSelection });
    return timelineLines(layers, { expanded: open, collapsed, filters }, lineHeightsFor(isTouch, isNarrow));
  }, [layers, selected, layerSelection, expanded, folded, collapsed, filters, isTouch, isNarrow]);
}
