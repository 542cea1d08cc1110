import { sameJsonValue } from '../checks/plainRecords';

const orderFields: ReadonlySet<string | undefined> = new Set(['layerOrder', 'effectOrder', 'compositionOrder']);

/** Whether the path is that of a list of ids, which two people may change at the same time. */
export const isOrderPath = (path: readonly string[]) => orderFields.has(path.at(-1));

/**
 * The ids as they are now, with what a change did to them as they were: what one person adds or removes stands beside what the other did.
 * Nothing when both have moved the same ids about.
 */
export function mergeOrder(now: unknown, before: unknown, after: unknown): readonly string[] | undefined {
  if (!isIds(now) || !isIds(before) || !isIds(after)) return undefined;
  const isMovedNow = isReordered(before, now);
  if (isMovedNow && isReordered(before, after)) return sameJsonValue(now, after) ? now : undefined;
  const [moved, other] = isMovedNow ? [now, after] : [after, now];
  const kept = moved.filter((id) => other.includes(id) || !before.includes(id));
  // Whoever the other one has added stays behind the same neighbour.
  return other.reduce<readonly string[]>((merged, id, k) => {
    if (merged.includes(id) || before.includes(id)) return merged;
    const neighbour = other.slice(0, k).findLast((each) => merged.includes(each));
    return merged.toSpliced(neighbour === undefined ? 0 : merged.indexOf(neighbour) + 1, 0, id);
  }, kept);
}

function isIds(value: unknown): value is readonly string[] {
  return Array.isArray(value) && value.every((id) => typeof id === 'string');
}

/** Whether those that both lists have stand in another order. */
function isReordered(a: readonly string[], b: readonly string[]): boolean {
  return !sameJsonValue(
    a.filter((id) => b.includes(id)),
    b.filter((id) => a.includes(id)),
  );
}
