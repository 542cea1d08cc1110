import { clamp } from '#basics';
import type { TimeAxis } from '../panel/TimeAxis';

/** Frames between two marks of the ruler. */
interface TickSteps {
  /** Between marks with a figure. */
  figure: number;
  long: number;
  short: number;
}

/**
 * The marks stand at whole parts or multiples of a second, the closer the more the timeline is zoomed.
 * Figures get at least 56 pixels, short marks 5.
 */
export function tickSteps({ pixelsPerSecond }: TimeAxis, fps: number, zoom: number): TickSteps {
  const second = Math.round(fps);
  const pixelsPerFrame = pixelsPerSecond / fps;
  const wanted = Math.max(second / zoom, 56 / pixelsPerFrame) - 1e-6;
  const parts = Array.from({ length: second }, (_, k) => k + 1).filter((frames) => second % frames === 0);
  const steps = [...parts, ...wholeSeconds.map((count) => count * second)];
  const figure = steps.find((frames) => frames >= wanted) ?? steps[steps.length - 1];
  const long = figure % 2 ? figure : figure / 2;
  let short = Math.min(long, Math.ceil(Math.max(long / 10, 5 / pixelsPerFrame)));
  while (long % short) short++;
  return { figure, long, short };
}

const wholeSeconds = [2, 5, 10, 15, 30, 60, 120, 300, 600];

/** The frames that carry a mark between two times, and one more on each side; never more than 600. */
export function rulerTicks(step: number, from: number, to: number, fps: number, duration: number): number[] {
  const first = Math.max(0, Math.floor((Math.max(0, from) * fps) / step) - 1);
  const last = Math.ceil((Math.min(duration, to) * fps) / step) + 1;
  const frames = Array.from({ length: clamp(last - first + 1, 0, 600) }, (_, k) => (first + k) * step);
  return frames.filter((frame) => frame <= duration * fps + 1e-7);
}
