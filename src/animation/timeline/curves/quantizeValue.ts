import { clamp } from '#basics';
import type { ValueBounds } from './TrackContext';

/** The nearest value on the steps, kept within the bounds even where no step lies on them. */
export function quantizeValue(value: number, { step, ...limits }: ValueBounds): number {
  const hasSteps = step !== undefined && Number.isFinite(step) && step > 0;
  return clampValue(hasSteps ? Math.round(value / step) * step : value, limits);
}

/** The value within the bounds, without the noise of its last digits. Its steps don't count. */
export function clampValue(value: number, { min, max }: ValueBounds): number {
  return Number(clamp(value, min, max).toFixed(8));
}
