import { clamp } from '#basics';
import type { TimeAxis } from '../panel/TimeAxis';

export const maxTimelineZoom = 32;

/** Zooms by `delta` pixels of the wheel; the time under the pointer, at `x` in the track area, stays there. */
export function zoomTimelineAtPointer(
  { pixelsPerSecond, centerLine, duration }: TimeAxis,
  center: number,
  zoom: number,
  delta: number,
  x: number,
): { zoom: number; centerTime: number } {
  const next = clamp(zoom * Math.exp(-clamp(delta, -240, 240) * 0.008), 1, maxTimelineZoom);
  const distance = (x - centerLine) / pixelsPerSecond;
  return { zoom: next, centerTime: clamp(center + distance - (distance * zoom) / next, 0, duration) };
}
