import type { TimeAxis } from '../panel/TimeAxis';
import { useAtTime } from '../panel/useTimeline';

/**
 * The seconds of the time axis that are in view, with some more at both sides. They change in steps, so that
 * most of the time the tracks only slide.
 */
export function useTimeInView({ gutter, width, pixelsPerSecond }: TimeAxis): { from: number; to: number } {
  const step = useAtTime((_, core) => Math.floor((gutter - core.xOf(0)) / stepWidth));
  return {
    from: (step * stepWidth - margin) / pixelsPerSecond,
    to: ((step + 1) * stepWidth + width - gutter + margin) / pixelsPerSecond,
  };
}

const stepWidth = 400;
/** Half of the widest thing that stands at a time, in pixels. */
const margin = 40;
