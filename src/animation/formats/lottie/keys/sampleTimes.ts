/*
 * Merges frame times, key times and extra times into one ascending list within the composition's
 * duration.
 */
import { type AnimatableProperty, type CompositionFrame, type Layer, sameKeyTime } from '#animation/document';
import { frameTimes } from '../../frames/frameCount';

/** Each frame, the end, and where these properties have keys, by time; `others` too. */
export function sampleTimes(
  layer: Layer,
  frame: Pick<CompositionFrame, 'fps' | 'duration'>,
  properties: readonly AnimatableProperty[],
  others: readonly number[] = [],
): number[] {
  const keyTimes = properties.flatMap((property) => (layer.tracks[property] ?? []).map(({ time }) => time));
  // Sorting has to come before the last filter, which compares neighbours only and drops the later
  // of two within `sameKeyTime`.
  return [0, ...frameTimes(frame), ...keyTimes, ...others, frame.duration]
    .filter((time) => time >= 0 && time <= frame.duration)
    .sort((a, b) => a - b)
    .filter((time, index, times) => index === 0 || time - times[index - 1] > sameKeyTime);
}
