import { type RefObject, useLayoutEffect } from 'react';

/** Keeps the notice line within the lower edge of an element, so that it covers no tools around it. */
export function useNoticesOver(element: RefObject<HTMLElement | null>): void {
  useLayoutEffect(() => {
    if (!element.current) return;
    const { style } = document.documentElement;
    const place = new ResizeObserver(([{ target }]) => {
      const { left, bottom, width } = target.getBoundingClientRect();
      style.setProperty('--notice-bottom', `${innerHeight - bottom + 8}px`);
      style.setProperty('--notice-middle', `${left + width / 2}px`);
      style.setProperty('--notice-width', `${width - 16}px`);
    });
    place.observe(element.current);
    return () => {
      place.disconnect();
      for (const name of ['bottom', 'middle', 'width']) style.removeProperty(`--notice-${name}`);
    };
  }, [element]);
}
