import { snapToFrame } from '../keyframes/frameGrid';

/** The time of the nearest frame, or the duration when that comes first. */
export function snapEffectTime(time: number, fps: number, duration?: number): number {
  if (!Number.isFinite(time) || time < 0 || !isFiniteAboveZero(fps)) throw new Error('Некорректное время эффекта.');
  if (duration !== undefined && !isFiniteAboveZero(duration)) throw new Error('Некорректная длительность эффекта.');
  return snapToFrame(time, fps, duration);
}

function isFiniteAboveZero(value: number): boolean {
  return Number.isFinite(value) && value > 0;
}
