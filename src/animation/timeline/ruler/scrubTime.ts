import { snapToFrame } from '#animation/document';
import { clamp } from '#basics';

export function clampScrollSensitivity(sensitivity = 1): number {
  return Number.isFinite(sensitivity) ? clamp(sensitivity, 0.25, 4) : 1;
}

/** The time after the tracks were dragged by `dx` pixels: to the left is forward. */
export function scrubTimeByDrag(start: number, dx: number, pixelsPerSecond: number, sensitivity?: number): number {
  return start - (dx / Math.max(0.001, pixelsPerSecond)) * clampScrollSensitivity(sensitivity);
}

/** Where the wheel has brought the time. */
export interface WheelScrub {
  /** Between the frames, so that small steps add up. */
  raw: number;
  snapped: number;
  /** Milliseconds. */
  last: number;
  /** The current time before the step, which the owner may not have changed yet when the next one comes. */
  observed: number;
}

interface WheelStep {
  time: number;
  /** Milliseconds. */
  now: number;
  /** Pixels. */
  delta: number;
  pixelsPerSecond: number;
  duration: number;
  fps: number;
  sensitivity?: number;
}

/** One step of the wheel through time. It goes on from the last one when that was just now and nothing else has moved the time. */
export function scrubTimeByWheel(
  previous: WheelScrub | null,
  { time, now, delta, pixelsPerSecond, duration, fps, sensitivity }: WheelStep,
): WheelScrub {
  const isSame = (other: number) => Math.abs(time - other) < 1e-7;
  const goesOn = previous && now - previous.last < 200 && (isSame(previous.snapped) || isSame(previous.observed));
  const raw = clamp(scrubTimeByDrag(goesOn ? previous.raw : time, -delta, pixelsPerSecond, sensitivity), 0, duration);
  const lastFrame = Math.floor(duration * fps + 1e-7);
  return { raw, snapped: snapToFrame(raw, fps, lastFrame / fps), last: now, observed: time };
}
