import type { Track } from '#animation/document';
import { curveControlPoints } from './EasingCurve';
import { sortedKeysCopy } from './sortedKeysCopy';

/** The track's value over time as SVG path data, from 0 to `end` seconds, in the coordinates that the two functions give. */
export function trackCurvePath(
  keys: Track,
  end: number,
  fallback: number,
  timeToX: (time: number) => number,
  valueToY: (value: number) => number,
): string {
  const sorted = sortedKeysCopy(keys);
  const [first] = sorted;
  const place = (time: number, value: number) => `${timeToX(time)} ${valueToY(value)}`;
  if (!first) return `M${place(0, fallback)}H${timeToX(end)}`;
  const segments = sorted.slice(1).map((to, k) => {
    const from = sorted[k];
    if (from.easing === 'hold') return `H${timeToX(to.time)}V${valueToY(to.value)}`;
    const [x1, y1, x2, y2] = curveControlPoints(from);
    // Tracks with thousands of keys mostly run straight from one to the next.
    if (x1 === y1 && x2 === y2) return `L${place(to.time, to.value)}`;
    const control = (x: number, y: number) =>
      place(from.time + (to.time - from.time) * x, from.value + (to.value - from.value) * y);
    return `C${control(x1, y1)} ${control(x2, y2)} ${place(to.time, to.value)}`;
  });
  return `M${place(0, first.value)}L${place(first.time, first.value)}${segments.join('')}H${timeToX(end)}`;
}
