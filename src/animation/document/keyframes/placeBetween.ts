/** From when to when something lasts, in seconds. */
export type Span = readonly [start: number, end: number];

/**
 * Where a time within a span lies once the span is another one. What is near the start or the end stays as far from it, and only what lies between is
 * stretched, so that no two times become one and the former span brings all back.
 */
export function placeBetween([start, end]: Span, [newStart, newEnd]: Span): (time: number) => number {
  const near = 0.4 * Math.min(end - start, newEnd - newStart);
  const stretch = (newEnd - newStart - 2 * near) / (end - start - 2 * near);
  return (time) => {
    if (time <= start + near) return time + (newStart - start);
    if (time >= end - near) return time + (newEnd - end);
    return newStart + near + (time - start - near) * stretch;
  };
}
