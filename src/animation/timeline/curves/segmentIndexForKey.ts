import type { Track } from '#animation/document';

/**
 * The segment that an editor shows, by the place of its first key among the sorted keys: the one that begins at the selected key, else the one at `time`.
 * The last key ends the last segment. −1 without two keys.
 */
export function segmentIndexForKey(keys: Track, selectedId: string | null, time: number): number {
  const last = keys.length - 2;
  if (last < 0) return -1;
  const selected = keys.findIndex(({ id }) => id === selectedId);
  if (selected >= 0) return Math.min(selected, last);
  const next = keys.findIndex((key) => key.time > time);
  return next < 0 ? last : Math.max(0, next - 1);
}
