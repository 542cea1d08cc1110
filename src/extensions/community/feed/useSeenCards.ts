import { type RefObject, useEffect, useLayoutEffect, useRef } from 'react';
import { useStore } from 'zustand';
import { scrollingParent } from '#platform/ui';
import type { Feed } from './createFeed';

/** Tells the feed which cards can be seen and where it was left, and takes it up there again. */
export function useSeenCards(feed: Feed, list: RefObject<HTMLElement | null>): void {
  const cards = useRef<ReturnType<typeof watchCards>>(undefined);
  const items = useStore(feed.store, (state) => state.items);

  useLayoutEffect(() => {
    const page = list.current && scrollingParent(list.current);
    if (!page) return;
    page.scrollTop = feed.rememberedScrollTop;
    const remember = () => feed.scrolledTo(page.scrollTop);
    page.addEventListener('scroll', remember, { passive: true });
    return () => page.removeEventListener('scroll', remember);
  }, [feed, list]);

  useEffect(() => {
    if (!list.current) return;
    cards.current = watchCards(feed, list.current);
    return cards.current.end;
  }, [feed, list]);

  // biome-ignore lint/correctness/useExhaustiveDependencies: cards come and go with their items
  useEffect(() => cards.current?.update(), [items]);
}

/** Watches how much of each card can be seen. `update` takes up those that are new in the list, and drops those that left. */
function watchCards({ previews }: Feed, list: HTMLElement) {
  const shares = new Map<Element, number>();
  const tell = () => previews.see(new Map(Array.from(shares, ([{ id }, share]) => [id, share])));
  const observer = new IntersectionObserver(
    (seen) => {
      for (const { target, intersectionRatio } of seen) {
        if (shares.has(target)) shares.set(target, intersectionRatio);
        // Its size is known from now on.
        target.setAttribute('data-measured', '');
      }
      tell();
    },
    { root: scrollingParent(list), threshold: [0, 0.15, 0.3, 0.5, 0.7, 1] },
  );
  return {
    update(): void {
      const listed = new Set(list.children);
      for (const card of shares.keys()) {
        if (listed.has(card)) continue;
        observer.unobserve(card);
        shares.delete(card);
      }
      for (const card of listed) {
        if (shares.has(card)) continue;
        shares.set(card, 0);
        observer.observe(card);
      }
    },
    end: () => observer.disconnect(),
  };
}
