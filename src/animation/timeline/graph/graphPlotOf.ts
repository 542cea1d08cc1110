import { clamp } from '#basics';
import type { Size } from '../useElementSize';
import type { GraphWindow } from './GraphWindow';

/** Places times and values on the graph, in its own pixels. Values are written in the unit that people see, `scale` times the stored one. */
export function graphPlotOf(size: Size, { start, end, min, max }: GraphWindow, scale: number) {
  // As many decimals as can be told apart on the plot.
  const decimals = clamp(Math.ceil(-Math.log10(((max - min) * scale) / 200)), 0, 3);
  const marks = [0, 0.5, 1].map((share) => {
    const value = max - share * (max - min);
    const text = String(Number((value * scale).toFixed(decimals)));
    return { value, text, time: start + share * (end - start) };
  });
  const left = marks.reduce((widest, { text }) => Math.max(widest, text.length * 5.5 + 22), 44);
  const width = Math.max(1, size.width - left - 24);
  const height = Math.max(1, size.height - top - 26);
  return {
    left,
    top,
    width,
    height,
    /** Three lines, from the top down, and three times, from left to right. */
    marks,
    x: (time: number) => left + ((time - start) / Math.max(0.001, end - start)) * width,
    y: (value: number) => top + ((max - value) / (max - min)) * height,
    /** Whether a point shows; one at the very edge does. */
    shows: (time: number, value: number) => time >= start - 1e-7 && time <= end + 1e-7 && value >= min && value <= max,
  };
}

export type GraphPlot = ReturnType<typeof graphPlotOf>;

const top = 24;
