import { easingProgress } from './easing';
import { timeTolerance } from './frameGrid';
import type { Keyframe, Track } from './Keyframe';

/**
 * A track's value at `time`, in its property's own unit; `fallback` when it has no keys. The first and the last key hold outwards.
 * A key counts from its frame on, also where arithmetic has put it a trifle later: a layer that ends there is gone by then.
 */
export function keyframeValueAt(track: Track | undefined, time: number, fallback: number): number {
  if (!track?.length) return fallback;
  const keys = sortedTracks.has(track) ? track : sortedByTime(track);
  const last = keys.length - 1;
  if (time <= keys[0].time) return keys[0].value;
  if (isReached(keys[last], time)) return keys[last].value;
  const next = firstKeyAfter(keys, time);
  return valueBetween(keys[next - 1], keys[next], time);
}

/** A copy of the track, sorted once, in which `keyframeValueAt` then searches without sorting. */
export function sortTrackForEvaluation(track: Track): Track {
  const sorted = sortedByTime(
    track.map((key) => (key.bezier ? { ...key, bezier: [...key.bezier] as typeof key.bezier } : { ...key })),
  );
  sortedTracks.add(sorted);
  return sorted;
}

/** The keys by time, as a new array. */
export function sortedByTime(track: Track): Track {
  return [...track].sort((a, b) => a.time - b.time);
}

const sortedTracks = new WeakSet<Track>();

function firstKeyAfter(keys: Track, time: number): number {
  let low = 0;
  let high = keys.length - 1;
  while (high - low > 1) {
    const middle = (low + high) >> 1;
    if (isReached(keys[middle], time)) low = middle;
    else high = middle;
  }
  return high;
}

function isReached(key: Keyframe, time: number): boolean {
  return time >= key.time - timeTolerance;
}

function valueBetween(from: Keyframe, to: Keyframe, time: number): number {
  if (time <= from.time) return from.value;
  const progress = easingProgress((time - from.time) / (to.time - from.time), from.easing, from.bezier);
  return from.value + (to.value - from.value) * progress;
}
