import { type RefObject, useLayoutEffect, useState } from 'react';

/** The rows of a long list that stand in the window or close to it, from the first to the one after the last. All are equally high. */
export function useRowsInView(list: RefObject<HTMLElement | null>, count: number): readonly [number, number] {
  const [rows, setRows] = useState<readonly [number, number]>([0, rowsAtOnce]);

  // What stands above the list can grow, and the list itself.
  useLayoutEffect(() => {
    const measure = () => {
      const { top = 0, height = 0 } = list.current?.getBoundingClientRect() ?? {};
      if (!height) return;
      const rowAt = (place: number) => ((place - top) * count) / height;
      const from = Math.max(0, Math.floor(rowAt(0) / rowsAtOnce) * rowsAtOnce);
      const to = Math.ceil(rowAt(window.innerHeight) / rowsAtOnce) * rowsAtOnce;
      setRows((before) => (before[0] === from && before[1] === to ? before : [from, to]));
    };
    measure();
    const listening = new AbortController();
    const { signal } = listening;
    addEventListener('scroll', measure, { signal, capture: true, passive: true });
    addEventListener('resize', measure, { signal });
    return () => listening.abort();
  });

  return rows;
}

/** They come and go in portions, so that most scrolling draws nothing anew. */
const rowsAtOnce = 8;
