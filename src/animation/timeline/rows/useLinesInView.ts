import { type RefObject, useEffect, useLayoutEffect, useRef, useState } from 'react';
import { keyframeGroupProperties } from '#animation/document';
import { useOwner, useTimeline } from '../panel/useTimeline';
import type { TimelineLine } from './timelineLines';

/** The heights between which lines must stand in the page. The selected layer comes into view when it is selected, moved or opened, and when other properties of it show. */
export function useLinesInView(area: RefObject<HTMLElement | null>, lines: readonly TimelineLine[]) {
  const height = useTimeline((state) => state.height);
  const [step, setStep] = useState(0);
  const selected = useOwner((input) => input.selected);
  const place = useOwner(({ project }) => project.layers.findIndex(({ id }) => id === selected));
  /** Nothing may slip away under the finger that chooses layers, or from somebody else's view. */
  const isKept = useOwner(({ layerSelection, collaboration }) => !!layerSelection || !!collaboration?.followView);
  const filter = useTimeline((state) => selected && state.filters[selected]);

  useEffect(() => {
    const element = area.current;
    const measure = () => setStep(Math.floor((element?.scrollTop ?? 0) / stepHeight));
    element?.addEventListener('scroll', measure, { passive: true });
    return () => element?.removeEventListener('scroll', measure);
  }, [area]);

  const at = lines.findIndex((line) => line.kind === 'layer' && line.layer.id === selected);
  const line = lines[at];
  const next = lines.slice(at + 1).find(({ kind }) => kind === 'layer');
  const end = lines.at(-1);
  const top = line?.top ?? 0;
  const bottom = next?.top ?? (end ? end.top + end.height : 0);
  const isExpanded = line?.kind === 'layer' && line.isExpanded;
  /** Where the lines were when the last picture was drawn. */
  const earlier = useRef(lines);
  const earlierHeight = useRef(height);
  // biome-ignore lint/correctness/useExhaustiveDependencies: only these moments, not each in which lines above have moved
  useLayoutEffect(() => {
    const element = area.current;
    const room = height - rulerHeight;
    const isResized = earlierHeight.current !== height;
    earlierHeight.current = height;
    if (!element || !line || isKept || room <= 0) return;
    // A dock that grows, as for curves, leaves the property that it is about in view.
    if (isResized && top < element.scrollTop && bottom > element.scrollTop) return;
    // Whoever works on a key or a value keeps it under the pointer, also when the layer that was selected before closes.
    if (document.activeElement?.closest('[data-property-line]')) {
      const before = earlier.current.find(({ kind, layer }) => kind === 'layer' && layer.id === selected);
      element.scrollTop += before ? line.top - before.top : 0;
      return;
    }
    if (bottom - top > room || top < element.scrollTop) element.scrollTop = top;
    else if (bottom > element.scrollTop + room) element.scrollTop = bottom - room;
  }, [area, selected, place, isExpanded, filter, height, isKept]);

  useLayoutEffect(() => {
    earlier.current = lines;
  }, [lines]);

  useDockGroupInView(area, lines, selected);

  return { top: (step - 1) * stepHeight, bottom: (step + 2) * stepHeight + height };
}

/** Whoever turns to other properties in the dock sees their keys. */
function useDockGroupInView(
  area: RefObject<HTMLElement | null>,
  lines: readonly TimelineLine[],
  selected: string | null,
): void {
  const group = useTimeline((state) => state.dockGroup);
  const shown = useRef(group);
  useLayoutEffect(() => {
    const element = area.current;
    if (!element || shown.current === group) return;
    shown.current = group;
    const properties = keyframeGroupProperties(group);
    const line = lines.find(
      (other) => other.kind === 'property' && other.layer.id === selected && properties.includes(other.property),
    );
    if (!line) return;
    const bottom = line.top + line.height - (element.clientHeight - rulerHeight);
    if (line.top < element.scrollTop || bottom > element.scrollTop) element.scrollTop = line.top;
  }, [area, lines, selected, group]);
}

/** Pixels. */
const stepHeight = 160;
const rulerHeight = 28;
