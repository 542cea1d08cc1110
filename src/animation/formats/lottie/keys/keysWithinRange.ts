import { type AnimatableProperty, keyframeValueAt, type Track } from '#animation/document';
import { clamp } from '#basics';
import { samplesAtBends } from './samplesAtBends';

/**
 * The track, in which no curve leads to a value that can't be drawn: a curve that overshoots follows the edge of the range instead.
 * The studio does so while it draws; players show a wrong picture.
 */
export function keysWithinRange(track: Track, property: AnimatableProperty, fps: number): Track {
  const range = ranges[property];
  if (!range) return track;
  const [min, max] = range;
  return track.flatMap((key, index) => {
    const next = track[index + 1];
    const clamped = (value: number) => clamp(value, min, max);
    if (!next || key.easing === 'hold') return [{ ...key, value: clamped(key.value) }];
    const samples = timesBetween(key.time, next.time, fps).map((time) => {
      const value = keyframeValueAt(track, time, key.value);
      return { time, value, values: [clamped(value)] };
    });
    if (samples.every(({ value, values }) => value === values[0])) return [key];
    return samplesAtBends(samples, 0.01)
      .slice(0, -1)
      .map(({ time, values }) => ({ id: key.id, time, value: values[0], easing: 'linear' as const }));
  });
}

const ranges: Partial<Record<AnimatableProperty, [min: number, max: number]>> = {
  opacity: [0, 100],
  strokeWidth: [0, Infinity],
  width: [0, Infinity],
  height: [0, Infinity],
};

/** Both ends and each frame between them. */
function timesBetween(start: number, end: number, fps: number): number[] {
  const times = [start];
  for (let frame = Math.floor(start * fps + 1e-6) + 1; frame / fps < end - 1e-6; frame++) times.push(frame / fps);
  return [...times, end];
}
