import { clamp } from '#basics';

/** The time of the nearest frame that the composition has. A time that is no finite number counts as 0. */
export function snapToFrameIndex(time: number, duration: number, fps: number): number {
  const rate = frameRateOf(fps);
  const frame = Math.round((Number.isFinite(time) ? time : 0) * rate);
  return clamp(frame, 0, lastFrameIndex(duration, fps)) / rate;
}

/** A duration that ends on a frame, but for rounding, includes that frame. */
export function lastFrameIndex(duration: number, fps: number): number {
  return Math.max(0, Math.floor(duration * frameRateOf(fps) + rounding));
}

/** The frame rate, or 60 in place of one that no grid can have. */
export function frameRateOf(fps: number): number {
  return Number.isFinite(fps) && fps > 0 ? fps : 60;
}

/** Frames closer than this part of a frame are the same. */
export const rounding = 1e-7;
