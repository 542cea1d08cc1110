import { type RefObject, useEffect, useLayoutEffect, useRef, useState } from 'react';
import { type AnimatableProperty, keyframeGroupOf, keyframeGroupProperties } from '#animation/document';
import { listen } from '#platform';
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

  useWorkInView(area, lines, selected, isKept);

  return { top: (step - 1) * stepHeight, bottom: (step + 2) * stepHeight + height };
}

/** Whoever selects a key or turns to other properties in the dock sees them, also where the dock has just taken their room. */
function useWorkInView(
  area: RefObject<HTMLElement | null>,
  lines: readonly TimelineLine[],
  selected: string | null,
  isKept: boolean,
): void {
  const height = useTimeline((state) => state.height);
  const group = useTimeline((state) => state.dockGroup);
  const key = useOwner(({ selectedKeys }) => selectedKeys.at(-1));
  const shown = useRef(group);
  const isPressed = useIsPressed(area);
  // biome-ignore lint/correctness/useExhaustiveDependencies: only these moments, not each in which lines have moved
  useLayoutEffect(() => {
    const element = area.current;
    const isTurned = shown.current !== group;
    shown.current = group;
    if (!element || isKept || isPressed.current) return;
    const lineOf = (layerId: string | null, properties: readonly AnimatableProperty[]) =>
      lines.find((line) => line.kind === 'property' && line.layer.id === layerId && properties.includes(line.property));
    const isKeyShown = key?.property && (keyframeGroupOf(key.property) ?? group) === group;
    const line = isKeyShown
      ? lineOf(key.layerId, [key.property])
      : isTurned && lineOf(selected, keyframeGroupProperties(group));
    if (!line) return;
    const room = element.clientHeight - rulerHeight;
    const middle = line.top + line.height / 2;
    const isBelow = middle > element.scrollTop + room;
    // A key moves no further than it must from where it was pressed.
    if (isBelow && isKeyShown) element.scrollTop = line.top + line.height - room;
    else if (isBelow || middle < element.scrollTop) element.scrollTop = line.top;
  }, [area, selected, group, key?.id, key?.property, height, isKept]);
}

/**
 * Whether something among the lines is being pressed. A value that was typed elsewhere gets its key by that press, and showing that line would move
 * away what is pressed. A press on a key is its own: the dock that comes with it may take its room.
 */
function useIsPressed(area: RefObject<HTMLElement | null>) {
  const isPressed = useRef(false);
  useEffect(() => {
    const letGo = () => {
      isPressed.current = false;
    };
    const press = ({ target }: PointerEvent) => {
      isPressed.current =
        target instanceof Element && !target.closest('[data-key-id]') && !!area.current?.contains(target);
    };
    return listen(window, { pointerdown: press, pointerup: letGo, pointercancel: letGo }, true);
  }, [area]);
  return isPressed;
}

/** Pixels. */
const stepHeight = 160;
const rulerHeight = 28;
