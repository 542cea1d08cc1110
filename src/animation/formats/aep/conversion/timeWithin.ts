import { clamp } from '#basics';

/** The time if it lies on a timeline of that duration; fractions that files round differently don't take it off. */
export function timeWithin(time: number, duration: number): number | undefined {
  const tolerance = 1e-7;
  if (!(time >= -tolerance && time <= duration + tolerance)) return undefined;
  return clamp(time, 0, duration);
}
