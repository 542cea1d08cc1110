/**
 * Leaves out whatever lies so near to the one before that no hand could tell them apart; whoever zooms in finds it again.
 * Places are in pixels. What `isKept` names always stays.
 */
export function keysApart<Entry>(
  entries: readonly Entry[],
  placeOf: (entry: Entry) => readonly [x: number, y: number],
  isKept: (entry: Entry) => boolean,
  leastDistance = 3,
): Entry[] {
  let last: readonly [x: number, y: number] | undefined;
  return entries.filter((entry) => {
    const [x, y] = placeOf(entry);
    if (last && Math.hypot(x - last[0], y - last[1]) < leastDistance) return isKept(entry);
    last = [x, y];
    return true;
  });
}
