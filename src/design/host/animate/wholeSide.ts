import { clamp } from '#basics';

/** The longest that a canvas or a composition can be. */
export const longestSide = 4096;

/** In whole pixels, within what a canvas or a composition can have. */
export function wholeSide(side: number): number {
  return clamp(Math.ceil(side - 0.001), 16, longestSide);
}
