import { fractionalPosition, hasOrderKeyBetween, orderKeyBetween } from './orderKeys';

/** The keys that siblings have, in their order. New and moved ones may have none, or one that fits no longer. */
type SiblingKeys = readonly (string | null | undefined)[];

/** A key for each sibling. As many as possible keep theirs, so that a saved file differs from its source in little. */
export function assignOrderKeys(keys: SiblingKeys): string[] {
  const kept = keptOrderKeyRun(keys);
  const assigned: string[] = [];
  let lower: string | null = null;
  let pending: number[] = [];
  for (const [index, key] of keys.entries()) {
    const between = key && kept.has(index) ? keysBetween(pending, lower, key) : null;
    if (!key || !between) {
      pending.push(index);
      continue;
    }
    for (const each of between) assigned.push(each);
    assigned.push(key);
    lower = key;
    pending = [];
  }
  return [...assigned, ...(keysBetween(pending, lower, null) ?? [])];
}

/** The positions of the longest run of siblings whose keys rise already. */
function keptOrderKeyRun(keys: SiblingKeys): Set<number> {
  // The position at which the best run of each length ends so far, and the one before each position.
  const ends: number[] = [];
  const previous = new Map<number, number | undefined>();
  for (const [index, key] of keys.entries()) {
    if (!key) continue;
    const length = firstNotBelow(ends, (end) => (keys[end] ?? '') < key);
    const leavesNoRoom = length === 0 && index > 0 && !hasOrderKeyBetween(null, key);
    if (leavesNoRoom) continue;
    previous.set(index, ends[length - 1]);
    ends[length] = index;
  }
  const run = new Set<number>();
  for (let index = ends.at(-1); index !== undefined; index = previous.get(index)) run.add(index);
  return run;
}

/** New keys for these positions, in order. Nothing when there is no room for all of them; above `lower` alone there always is. */
function keysBetween(positions: number[], lower: string | null, upper: string | null): string[] | null {
  const keys: string[] = [];
  let last = lower;
  for (const position of positions) {
    const usual = fractionalPosition(position);
    const fits = (last === null || usual > last) && (upper === null || usual < upper);
    last = fits ? usual : orderKeyBetween(last, upper);
    if (last === null) return null;
    keys.push(last);
  }
  return keys;
}

/** The place of the first entry that isn't below, found by halves. */
function firstNotBelow(entries: readonly number[], isBelow: (entry: number) => boolean): number {
  let [start, end] = [0, entries.length];
  while (start < end) {
    const middle = (start + end) >> 1;
    if (isBelow(entries[middle])) start = middle + 1;
    else end = middle;
  }
  return start;
}
