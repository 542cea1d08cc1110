import type { Track } from '#animation/document';
import { clamp } from '#basics';
import { quantizeValue } from './quantizeValue';
import { frameRateOf, lastFrameIndex, rounding } from './snapToFrameIndex';
import { sortedKeysCopy } from './sortedKeysCopy';
import type { TrackContext } from './TrackContext';

/**
 * Moves a key to the frame nearest to `time` that lies between its neighbours, and to a value on the steps.
 * Whichever of the two isn't meant to change stays exactly as it was.
 */
export function moveKeyWithinNeighbours(
  keys: Track,
  id: string,
  time: number,
  value: number,
  context: TrackContext,
): Track {
  const sorted = sortedKeysCopy(keys);
  const index = sorted.findIndex((key) => key.id === id);
  if (index < 0 || !Number.isFinite(time) || !Number.isFinite(value)) return sorted;
  const key = sorted[index];
  return sorted.with(index, {
    ...key,
    time: time === key.time ? time : freeTime(sorted, index, time, context),
    value: value === key.value ? value : quantizeValue(value, context.bounds),
  });
}

/** The key's own time when its neighbours leave no frame free. */
function freeTime(keys: Track, index: number, time: number, { duration, fps }: TrackContext): number {
  const rate = frameRateOf(fps);
  const [previous, next] = [keys[index - 1], keys[index + 1]];
  const lowest = previous ? Math.floor(previous.time * rate + rounding) + 1 : 0;
  const beforeNext = next ? Math.ceil(next.time * rate - rounding) - 1 : Number.POSITIVE_INFINITY;
  const highest = Math.min(beforeNext, lastFrameIndex(duration, fps));
  return lowest <= highest ? clamp(Math.round(time * rate), lowest, highest) / rate : keys[index].time;
}
