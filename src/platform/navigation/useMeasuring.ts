import { type RefObject, useLayoutEffect, useRef } from 'react';

/** Calls `measure` before the bar first shows, when its items are others, and when the bar or one of its `parts` (a selector) changes size. */
export function useMeasuring(
  bar: RefObject<HTMLElement | null>,
  items: readonly { id: string }[],
  parts: string,
  measure: () => void,
): void {
  const latest = useRef(measure);
  latest.current = measure;
  const ids = items.map(({ id }) => id).join('\n');
  // biome-ignore lint/correctness/useExhaustiveDependencies: other ids mean other elements
  useLayoutEffect(() => {
    if (!bar.current) return;
    latest.current();
    const observer = new ResizeObserver(() => latest.current());
    for (const element of [bar.current, ...bar.current.querySelectorAll(parts)]) observer.observe(element);
    return () => observer.disconnect();
  }, [bar, parts, ids]);
}
