import type { Keyframe } from './Keyframe';

/** The frame nearest to `time`; half way between two it is the later one. */
export function frameIndexAt(time: number, fps: number): number {
  return Math.round(time * fps);
}

/** The time of the nearest frame, kept between 0 and the duration. */
export function snapToFrame(time: number, fps: number, duration = Number.POSITIVE_INFINITY): number {
  return Math.min(duration, Math.max(0, frameIndexAt(time, fps) / fps));
}

/** Whether the key belongs to the frame at `frameTime`: it lies less than half a frame away. */
export function isKeyOnFrame(key: Keyframe, frameTime: number, fps: number): boolean {
  return Math.abs(key.time - frameTime) < 0.5 / fps;
}
