import type { Size } from '../useElementSize';
import { curveValueRange } from './moveHandle';

/** Places a segment's time and value, both from 0 to 1, on a plot with an even margin. */
export function curvePlotOf(size: Size, margin: number, mayOvershoot: boolean) {
  const [lowest, highest] = curveValueRange(mayOvershoot);
  const width = Math.max(1, size.width - 2 * margin);
  const height = size.height - 2 * margin;
  return {
    width,
    height,
    top: margin,
    bottom: margin + height,
    x: (progress: number) => margin + progress * width,
    y: (value: number) => margin + ((highest - value) / (highest - lowest)) * height,
  };
}

export type CurvePlot = ReturnType<typeof curvePlotOf>;
