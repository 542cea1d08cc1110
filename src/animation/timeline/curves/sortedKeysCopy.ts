import type { Track } from '#animation/document';

/** The keys by time, as a new list; the same list for the same track. The keys themselves are shared. */
export function sortedKeysCopy(keys: Track): Track {
  const known = sortedKeys.get(keys);
  if (known) return known;
  const sorted = keys.toSorted((a, b) => a.time - b.time);
  sortedKeys.set(keys, sorted);
  sortedKeys.set(sorted, sorted);
  return sorted;
}

const sortedKeys = new WeakMap<Track, Track>();
