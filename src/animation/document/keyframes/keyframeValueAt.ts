import { easingProgress } from './easing';
import type { Keyframe, Track } from './Keyframe';

/** A track's value at `time`, in its property's own unit; `fallback` when it has no keys. The first and the last key hold outwards. */
export function keyframeValueAt(track: Track | undefined, time: number, fallback: number): number {
  if (!track?.length) return fallback;
  const keys = sortedTracks.has(track) ? track : sortedByTime(track);
  const last = keys.length - 1;
  if (time <= keys[0].time) return keys[0].value;
  if (time >= keys[last].time) return keys[last].value;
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
    if (time < keys[middle].time) high = middle;
    else low = middle;
  }
  return high;
}

function valueBetween(from: Keyframe, to: Keyframe, time: number): number {
  if (time === from.time) return from.value;
  const progress = easingProgress((time - from.time) / (to.time - from.time), from.easing, from.bezier);
  return from.value + (to.value - from.value) * progress;
}
