/*
 * Animates the size of the dock's ground and of the panel with one spring, writing straight to
 * their styles. Measuring yields the target and refreshes the free room, which the drawing then
 * uses as its limit. A change in the dock's own layout jumps to the target; folding and unfolding
 * spring to it, as do changes of the content or the window while unfolded.
 */
import { type RefObject, useEffect, useRef } from 'react';
import { clamp } from '#basics';
import { useSpring } from '../springs/useSpring';
import type { NavItem } from './NavItem';
import { type UnfoldingRoom, unfoldingRoom } from './unfoldingRoom';
import { useMeasuring } from './useMeasuring';

/** The ground of the dock, which grows upwards to make room for a panel. */
export function useDockSurface(dock: RefObject<HTMLElement | null>, items: readonly NavItem[], isUnfolded: boolean) {
  const ground = useRef<HTMLDivElement>(null);
  const panel = useRef<HTMLElement>(null);
  const room = useRef<UnfoldingRoom>({ width: Number.POSITIVE_INFINITY, height: Number.POSITIVE_INFINITY });

  const animator = useSpring({ width: 308, height: foldedHeight }, (values) => {
    if (!ground.current || !panel.current) return;
    // The spring can swing past its target: folding may dip below 68, though not below 40, and
    // unfolding stops at the free room.
    const height = clamp(values.height, 40, foldedHeight + room.current.height);
    // At a height of 188 this is 0.5, which makes the radius 30; folded at 68 it is 0, and the
    // radius of 34 rounds the ends fully.
    const openness = clamp((height - foldedHeight) / 240, 0, 1);
    // Narrower while it grows, wider while it shrinks.
    const stretch = clamp(-animator.speed('height') / 9000, -0.04, 0.04);
    const width = Math.min(room.current.width, values.width * (1 + stretch));
    Object.assign(ground.current.style, {
      width: `${width}px`,
      height: `${height}px`,
      borderRadius: `${Math.min(height / 2, 34 - 8 * openness)}px`,
    });
    Object.assign(panel.current.style, {
      width: `${width - 2}px`,
      height: `${Math.max(0, height - foldedHeight)}px`,
    });
  });

  /** Measures what is free and returns how big the ground should be. */
  function measure() {
    if (!dock.current || !panel.current) return {};
    room.current = unfoldingRoom(dock.current);
    const width = dock.current.clientWidth;
    if (!isUnfolded) return { width, height: foldedHeight };
    // The content's height is taken because the panel's own is what the animation sets.
    const content = (panel.current.firstElementChild as HTMLElement).offsetHeight;
    return {
      width: clamp(width, 340, room.current.width),
      height: foldedHeight + Math.min(room.current.height, content),
    };
  }

  useMeasuring(dock, items, 'button[data-item-id]', () => animator.jump(measure()));

  // biome-ignore lint/correctness/useExhaustiveDependencies: everything else that counts is measured when it changes
  useEffect(() => {
    const move = () => animator.to(measure(), isUnfolded ? unfolding : folding);
    move();
    const content = panel.current?.firstElementChild;
    if (!isUnfolded || !content) return;
    const observer = new ResizeObserver(move);
    observer.observe(content);
    // The window can change the free room without resizing the content, which the observer would
    // miss.
    addEventListener('resize', move);
    return () => {
      observer.disconnect();
      removeEventListener('resize', move);
    };
  }, [isUnfolded]);

  return { ground, panel };
}

const foldedHeight = 68;

const unfolding = { width: [340, 21], height: [230, 21] } as const;

const folding = { width: [302.4, 19.8], height: [420, 30] } as const;
