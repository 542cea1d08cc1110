import { type RefObject, useEffect, useLayoutEffect, useState } from 'react';

/** How long a page takes to come in. What nobody sees yet is not drawn meanwhile. */
const entranceMs = 320;

/** Whether an element is less than a window's height away from being seen. What shows at once is known before the first frame. */
export function useIsNear(element: RefObject<Element | null>): boolean {
  const [isNear, setNear] = useState(false);
  useLayoutEffect(() => {
    const { top = 0, bottom = 0, width = 0 } = element.current?.getBoundingClientRect() ?? {};
    setNear(width > 0 && bottom > 0 && top < innerHeight);
  }, [element]);
  useEffect(() => {
    const place = element.current;
    if (!place) return;
    // Only an observer of the scrolling page itself looks ahead of its edges.
    const root = place.closest('[data-page-body]');
    const observer = new IntersectionObserver((changes) => setNear(changes.at(-1)?.isIntersecting ?? false), {
      root,
      rootMargin: '100%',
    });
    const start = setTimeout(() => observer.observe(place), entranceMs);
    return () => {
      clearTimeout(start);
      observer.disconnect();
    };
  }, [element]);
  return isNear;
}
