import { clamp } from '#basics';
import type { Keyframe } from './Keyframe';

/** Seconds within which two times count as equal. */
export const timeTolerance = 1e-9;

/** The frame nearest to `time`; half way between two it is the later one. */
export function frameIndexAt(time: number, fps: number): number {
  return Math.round(time * fps);
}

/** The time of the nearest frame, kept between 0 and the duration. */
export function snapToFrame(time: number, fps: number, duration = Number.POSITIVE_INFINITY): number {
  return clamp(frameIndexAt(time, fps) / fps, 0, duration);
}

/** Takes back what arithmetic added to a frame's time, and leaves every other time alone. */
export function snapToNearFrame(time: number, fps: number): number {
  const frameTime = frameIndexAt(time, fps) / fps;
  return Math.abs(time - frameTime) < timeTolerance ? frameTime : time;
}

/** The frame that was meant where its time can't be typed in full: 0.033 s is one of 30. Other times stay as they are. */
export function meantTime(typed: number, fps: number): number {
  const frameTime = frameIndexAt(typed, fps) / fps;
  return Math.abs(typed - frameTime) < 0.0005 ? frameTime : typed;
}

/** Whether the key belongs to the frame that shows at `time`: to the one where the playhead stands after a jump to the key. */
export function isKeyOnFrame(key: Keyframe, time: number, fps: number): boolean {
  return frameIndexAt(key.time, fps) === frameIndexAt(time, fps);
}
