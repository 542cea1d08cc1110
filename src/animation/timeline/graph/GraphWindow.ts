import { clamp } from '#basics';

/** The part of a graph that shows: times in seconds, and values. */
export interface GraphWindow {
  start: number;
  end: number;
  min: number;
  max: number;
}

/** How far a graph can be moved and zoomed. */
export interface GraphLimits {
  /** Seconds. */
  duration: number;
  /** The shortest time that can fill the graph. */
  leastSpan: number;
  /** The values that a graph shows which was never moved. */
  range: { min: number; max: number };
}

/** The window within the duration, no longer than that and no shorter than it may be. */
export function clampGraphWindow(window: GraphWindow, { duration, leastSpan }: GraphLimits): GraphWindow {
  const longest = Math.max(0.001, duration);
  const span = clamp(window.end - window.start, Math.min(longest, leastSpan), longest);
  const start = clamp(window.start, 0, longest - span);
  return { ...window, start, end: start + span };
}

/** The window after its content was pushed by `dx` and `dy`, as parts of the plot's width and height. */
export function panGraphWindow(window: GraphWindow, dx: number, dy: number, limits: GraphLimits): GraphWindow {
  const { start, end, min, max } = window;
  const time = -dx * (end - start);
  const value = dy * (max - min);
  return clampGraphWindow({ start: start + time, end: end + time, min: min + value, max: max + value }, limits);
}

/** The window `factor` times nearer. What lies at `x` and `y`, as parts of the plot from its upper left corner, keeps its place. */
export function zoomGraphWindow(
  window: GraphWindow,
  factor: number,
  x: number,
  y: number,
  limits: GraphLimits,
): GraphWindow {
  const zoom = Number.isFinite(factor) ? clamp(factor, 0.05, 20) : 1;
  const [across, down] = [clamp(x, 0, 1), clamp(y, 0, 1)];
  const { start, end, min, max } = window;
  const { duration, leastSpan, range } = limits;
  const fitted = range.max - range.min;
  const times = clamp((end - start) / zoom, Math.min(duration, leastSpan), duration);
  const values = clamp((max - min) / zoom, fitted / 64, fitted * 16);
  const time = start + across * (end - start);
  const value = max - down * (max - min);
  return clampGraphWindow(
    {
      start: time - across * times,
      end: time + (1 - across) * times,
      min: value - (1 - down) * values,
      max: value + down * values,
    },
    limits,
  );
}
