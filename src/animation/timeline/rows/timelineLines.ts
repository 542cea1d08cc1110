import { type AnimatableProperty, animatableProperties, type KeyRef, type Layer } from '#animation/document';
import type { ShownInTimeline } from '../panel/TimelineOwner';
import type { TimelineState } from '../panel/TimelineState';
import { timelinePropertyGroups } from '../properties/timelinePropertyGroups';

/** One line of the overview. `top` and `height` are pixels from the first line's upper edge. */
export type TimelineLine = { layer: Layer; top: number; height: number } & (
  | { kind: 'layer'; isExpanded: boolean }
  | { kind: 'group'; group: (typeof timelinePropertyGroups)[number]; isOpen: boolean }
  | { kind: 'property'; property: AnimatableProperty }
  | { kind: 'noKeys' }
);

export interface LineHeights {
  layer: number;
  /** 0 leaves the headings out, and all groups are open. */
  group: number;
  property: number;
}

/** The overview from the topmost layer down, each expanded one with its properties. */
export function timelineLines(
  layers: readonly Layer[],
  { expanded, collapsed, filters }: Pick<TimelineState, 'expanded' | 'collapsed' | 'filters'>,
  heights: LineHeights,
): TimelineLine[] {
  const lines: TimelineLine[] = [];
  let top = 0;
  /** Takes the room for a line. */
  function place(height: number) {
    top += height;
    return { top: top - height, height };
  }

  for (const layer of layers.toReversed()) {
    const isExpanded = expanded.has(layer.id);
    lines.push({ kind: 'layer', layer, isExpanded, ...place(heights.layer) });
    if (!isExpanded) continue;
    const offered = offeredProperties(layer, filters);
    if (!offered.length) lines.push({ kind: 'noKeys', layer, ...place(heights.property) });
    for (const group of timelinePropertyGroups) {
      const properties = group.properties.filter((property) => offered.includes(property));
      if (!properties.length) continue;
      const isOpen = !heights.group || !collapsed.has(`${layer.id}:${group.id}`);
      if (heights.group) lines.push({ kind: 'group', layer, group, isOpen, ...place(heights.group) });
      if (!isOpen) continue;
      for (const property of properties) lines.push({ kind: 'property', layer, property, ...place(heights.property) });
    }
  }
  return lines;
}

/** The layers that show their properties: the selected one, too, unless people have closed it or choose several layers. */
export function openLayers(
  { expanded, folded }: Pick<TimelineState, 'expanded' | 'folded'>,
  { selected, layerSelection }: Pick<ShownInTimeline, 'selected' | 'layerSelection'>,
): ReadonlySet<string> {
  return selected === null || layerSelection || selected === folded ? expanded : new Set([...expanded, selected]);
}

/** Whether the overview has a line with this key. */
export function hasLineFor(
  { layerId, property }: KeyRef,
  state: Pick<TimelineState, 'expanded' | 'folded' | 'collapsed' | 'filters'>,
  shown: Pick<ShownInTimeline, 'project' | 'selected' | 'layerSelection'>,
): boolean {
  const layer = shown.project.layers.find(({ id }) => id === layerId);
  if (!layer || !openLayers(state, shown).has(layerId)) return false;
  return (
    offeredProperties(layer, state.filters).includes(property) && !state.collapsed.has(groupName(layerId, property))
  );
}

/** Names the group of a layer's property, as those that are closed are kept. */
export function groupName(layerId: string, property: AnimatableProperty): string {
  return `${layerId}:${timelinePropertyGroups.find(({ properties }) => properties.includes(property))?.id}`;
}

/** The lines that lie at least partly between two heights. */
export function linesBetween(
  lines: readonly TimelineLine[],
  top: number,
  bottom: number,
  heldLine?: string,
): readonly TimelineLine[] {
  const first = firstIndex(lines, (line) => line.top + line.height > top);
  const shown = lines.slice(
    first,
    firstIndex(lines, (line) => line.top >= bottom),
  );
  const isHeld = (line: TimelineLine) =>
    line.kind === 'property' && lineName(line.layer.id, line.property) === heldLine;
  const held = heldLine && !shown.some(isHeld) ? lines.find(isHeld) : undefined;
  return held ? [...shown, held] : shown;
}

/** Names a property's line. */
export function lineName(layerId: string, property: AnimatableProperty): string {
  return `${layerId} ${property}`;
}

/** The first index from which on `isBeyond` holds. */
export function firstIndex<T>(sorted: readonly T[], isBeyond: (entry: T) => boolean): number {
  let low = 0;
  let high = sorted.length;
  while (low < high) {
    const middle = (low + high) >> 1;
    if (isBeyond(sorted[middle])) high = middle;
    else low = middle + 1;
  }
  return low;
}

function offeredProperties(layer: Layer, filters: TimelineState['filters']): readonly AnimatableProperty[] {
  const filter = filters[layer.id] ?? animatableProperties;
  return filter === 'animated' ? animatableProperties.filter((property) => layer.tracks[property]?.length) : filter;
}
