import { type RefObject, useLayoutEffect, useRef } from 'react';
import { clamp } from '#basics';
import { useSpring } from '../springs/useSpring';
import { itemButtons } from './itemButtons';
import type { NavItem } from './NavItem';
import { useActiveChange } from './useActiveChange';
import { useMeasuring } from './useMeasuring';

interface ItemParts {
  button: HTMLElement;
  icon: HTMLElement;
  label: HTMLElement;
  /** How wide the open label is, in pixels. */
  openWidth: number;
}

/** Keeps the label of the shown item open, and behind that item the highlight, whose ref it returns. */
export function useShownLabel(
  bar: RefObject<HTMLElement | null>,
  items: readonly NavItem[],
  shownIndex: number,
  activeId: string,
): RefObject<HTMLSpanElement | null> {
  const indicator = useRef<HTMLSpanElement>(null);
  const parts = useRef<ItemParts[]>([]);
  /** Where the highlight is or goes; absent when it has to be placed anew, without motion. */
  const place = useRef<{ left: number; width: number }>(undefined);

  const animator = useSpring({ left: 0, width: 0 }, (values) => {
    for (const [k, { icon, label, openWidth }] of parts.current.entries()) {
      icon.style.scale = String(values[`icon${k}`] ?? 1);
      drawLabel(label, Math.max(0, values[`label${k}`]), openWidth);
    }
    followShownItem();
    if (!indicator.current) return;
    indicator.current.style.width = `${animator.get('width')}px`;
    indicator.current.style.transform = `translateX(${animator.get('left')}px)`;
  });

  function followShownItem() {
    const button = parts.current[shownIndex]?.button;
    if (!button) return;
    const { offsetLeft: left, offsetWidth: width } = button;
    const before = place.current;
    if (before?.left === left && before.width === width) return;
    place.current = { left, width };
    if (before) animator.to({ left, width }, [340, 28]);
    else animator.jump({ left, width });
  }

  function labelWidths(): Record<string, number> {
    return Object.fromEntries(parts.current.map(({ openWidth }, k) => [`label${k}`, k === shownIndex ? openWidth : 0]));
  }

  useMeasuring(bar, items, labelTexts, () => {
    if (bar.current) parts.current = measureItems(bar.current);
    place.current = undefined;
    animator.jump(labelWidths());
  });

  // biome-ignore lint/correctness/useExhaustiveDependencies: the labels move when another item shows, not whenever the bar is drawn
  useLayoutEffect(() => {
    animator.to(labelWidths(), [300, 26]);
    animator.paint();
  }, [shownIndex]);

  useActiveChange(items, activeId, (index) => {
    const icon = `icon${index}`;
    animator.jump({ [icon]: 0.72 });
    animator.to({ [icon]: 1 }, [520, 14]);
    animator.kick({ [icon]: 6 });
  });

  return indicator;
}

/** The texts inside the labels. They keep their width while the labels open and close. */
const labelTexts = 'button[data-item-id] > :last-child > :first-child';

/** Between an icon and its label, in pixels. */
const textGap = 8;

/** A label begins to show when it's about 29 % open. */
function drawLabel({ style }: HTMLElement, width: number, openWidth: number): void {
  const opening = openWidth ? Math.min(1, width / openWidth) : 0;
  style.width = `${width}px`;
  style.paddingLeft = `${textGap * opening}px`;
  style.opacity = String(clamp(1.4 * opening - 0.4, 0, 1));
}

function measureItems(bar: HTMLElement): ItemParts[] {
  const parts = itemButtons(bar).map((button) => {
    const [icon, label] = button.children as HTMLCollectionOf<HTMLElement>;
    return { button, icon, label, textWidth: (label.firstElementChild as HTMLElement).offsetWidth };
  });
  const { paddingLeft, paddingRight, columnGap } = getComputedStyle(bar);
  const taken = [paddingLeft, paddingRight, ...parts.slice(1).map(() => columnGap)].map(pixels);
  const room = bar.clientWidth - sum(taken) - sum(parts.map(closedWidth));
  return parts.map((part) => ({ ...part, openWidth: clamp(room, 0, part.textWidth + textGap) }));
}

function closedWidth({ button, icon }: { button: HTMLElement; icon: HTMLElement }): number {
  const { minWidth, paddingLeft, paddingRight, borderLeftWidth, borderRightWidth } = getComputedStyle(button);
  const edges = [paddingLeft, paddingRight, borderLeftWidth, borderRightWidth];
  return Math.max(pixels(minWidth), sum([getComputedStyle(icon).width, ...edges].map(pixels)));
}

function sum(numbers: number[]): number {
  return numbers.reduce((total, number) => total + number, 0);
}

/** The pixels of a computed length. It may also be a word such as "normal", which takes no room. */
function pixels(length: string): number {
  return Number.parseFloat(length) || 0;
}
