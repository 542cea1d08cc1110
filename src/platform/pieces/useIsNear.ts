import { type RefObject, useEffect, useState } from 'react';

/** Whether an element is less than a window's height away from being seen. */
export function useIsNear(element: RefObject<Element | null>): boolean {
  const [isNear, setNear] = useState(false);
  useEffect(() => {
    if (!element.current) return;
    // Only an observer of the scrolling page itself looks ahead of its edges.
    const root = element.current.closest('[data-page-body]');
    const observer = new IntersectionObserver((changes) => setNear(changes.at(-1)?.isIntersecting ?? false), {
      root,
      rootMargin: '100%',
    });
    observer.observe(element.current);
    return () => observer.disconnect();
  }, [element]);
  return isNear;
}
