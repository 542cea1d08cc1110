import { type RefObject, useLayoutEffect, useState } from 'react';

export interface Size {
  width: number;
  height: number;
}

/** How much room an element has, in pixels, and never less than `least`. Known before the element first shows. */
export function useElementSize(element: RefObject<HTMLElement | null>, least: Size): Size {
  const [size, setSize] = useState(least);
  useLayoutEffect(() => {
    const measured = element.current;
    if (!measured) return;
    const measure = () => setSize({ width: measured.clientWidth, height: measured.clientHeight });
    measure();
    const observer = new ResizeObserver(measure);
    observer.observe(measured);
    return () => observer.disconnect();
  }, [element]);
  return { width: Math.max(least.width, size.width), height: Math.max(least.height, size.height) };
}
