import { clamp } from '../values/clamp';

interface Sides {
  width: number;
  height: number;
}

/** The sizes to write when one side of a layer shall be `value`. With `keep` the other side grows by the same factor, as far as both can go. */
export function resizeKeepingAspect(pose: Sides, side: keyof Sides, value: number, keep: boolean): Partial<Sides> {
  const length = clamp(value, shortest, longest);
  const { width, height } = pose;
  if (!keep || !(width > 0 && height > 0)) return { [side]: length };
  const least = Math.min(1, shortest / Math.min(width, height));
  const factor = Math.max(least, Math.min(longest / Math.max(width, height), length / pose[side]));
  return { width: width * factor, height: height * factor };
}

const shortest = 0.01;
const longest = 16_384;
