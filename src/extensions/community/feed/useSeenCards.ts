import { type RefObject, useEffect, useLayoutEffect } from 'react';
import { useStore } from 'zustand';
import type { Feed } from './createFeed';

/** Tells the feed which cards can be seen and where it was left, and takes it up there again. */
export function useSeenCards(feed: Feed, list: RefObject<HTMLElement | null>): void {
  const items = useStore(feed.store, (state) => state.items);

  useLayoutEffect(() => {
    const page = list.current && scrollingParent(list.current);
    if (!page) return;
    page.scrollTop = feed.rememberedScrollTop;
    const remember = () => feed.scrolledTo(page.scrollTop);
    page.addEventListener('scroll', remember, { passive: true });
    return () => page.removeEventListener('scroll', remember);
  }, [feed, list]);

  // biome-ignore lint/correctness/useExhaustiveDependencies: other items are other cards
  useEffect(() => {
    if (!list.current) return;
    const shares = new Map<string, number>();
    const observer = new IntersectionObserver(
      (seen) => {
        for (const { target, intersectionRatio } of seen) shares.set(target.id, intersectionRatio);
        feed.previews.see(shares);
      },
      { root: scrollingParent(list.current), threshold: [0, 0.15, 0.3, 0.5, 0.7, 1] },
    );
    for (const card of list.current.children) observer.observe(card);
    return () => observer.disconnect();
  }, [feed, list, items]);
}

/** What scrolls when the element does; the window's own scrolling element at last. */
export function scrollingParent(element: Element): Element | null {
  let parent = element.parentElement;
  while (parent && !/auto|scroll/.test(getComputedStyle(parent).overflowY)) parent = parent.parentElement;
  return parent ?? document.scrollingElement;
}
