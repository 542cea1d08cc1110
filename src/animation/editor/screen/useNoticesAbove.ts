import { type RefObject, useLayoutEffect } from 'react';

/** Keeps the notice line above an element at the lower edge, so that it covers none of the tools there. */
export function useNoticesAbove(element: RefObject<HTMLElement | null>, isNeeded: boolean): void {
  useLayoutEffect(() => {
    const { style } = document.documentElement;
    if (!element.current || !isNeeded) return;
    const place = new ResizeObserver(([{ target }]) =>
      style.setProperty('--notice-bottom', `${innerHeight - target.getBoundingClientRect().top + 12}px`),
    );
    place.observe(element.current);
    return () => {
      place.disconnect();
      style.removeProperty('--notice-bottom');
    };
  }, [element, isNeeded]);
}
