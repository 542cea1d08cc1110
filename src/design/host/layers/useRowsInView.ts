import { type RefObject, useEffect, useState } from 'react';
import { flushSync } from 'react-dom';

/** The rows of a long list that stand in the window or close to it, from the first to the one after the last. All are equally high. */
export function useRowsInView(list: RefObject<HTMLElement | null>, count: number): readonly [number, number] {
  const [rows, setRows] = useState<readonly [number, number]>([0, 5 * rowsAtOnce]);

  useEffect(() => {
    const element = list.current;
    if (!element) return;
    const measure = () => {
      const { top, height } = element.getBoundingClientRect();
      if (!height) return;
      const portionAt = (place: number) => Math.floor(((place - top) * count) / height / rowsAtOnce);
      // One more at each end: fingers scroll sooner than rows are drawn, and what stands above the list can grow.
      const from = Math.max(0, portionAt(0) - 1) * rowsAtOnce;
      const to = (portionAt(window.innerHeight) + 2) * rowsAtOnce;
      setRows((before) => (before[0] === from && before[1] === to ? before : [from, to]));
    };
    // Also when a phone's panel opens.
    const observer = new ResizeObserver(measure);
    observer.observe(element);
    const listening = new AbortController();
    const { signal } = listening;
    addEventListener('scroll', () => flushSync(measure), { signal, capture: true, passive: true });
    addEventListener('resize', measure, { signal });
    return () => {
      observer.disconnect();
      listening.abort();
    };
  }, [list, count]);

  return rows;
}

/** Rows come and go in portions, so that most scrolling draws nothing anew. */
const rowsAtOnce = 8;
