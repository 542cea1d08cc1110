import { isDeepEqual } from './isDeepEqual';

type Ids = readonly string[];

/**
 * A list of ids as it is `now`, with what a change did to it as it was `before`: what one person adds or removes stands beside what the other did.
 * Nothing when both have moved the same ids about, each in another way.
 */
export function joinOrders(now: Ids, before: Ids, after: Ids): Ids | undefined {
  const [areNow, wereBefore, areAfter] = [new Set(now), new Set(before), new Set(after)];
  const lasting = (ids: Ids) => ids.filter((id) => areNow.has(id) && wereBefore.has(id) && areAfter.has(id));
  const isMovedNow = !isDeepEqual(lasting(now), lasting(before));
  if (isMovedNow && ![before, now].some((ids) => isDeepEqual(lasting(after), lasting(ids)))) return undefined;

  const [moved, other] = isMovedNow ? [now, after] : [after, now];
  const kept = moved.filter((id) => !wereBefore.has(id) || (areNow.has(id) && areAfter.has(id)));
  // Whatever the other one has added stays behind the same neighbour.
  const start: string[] = [];
  const places = new Map(kept.map((id) => [id, [id]]));
  let place = start;
  for (const id of other) {
    const own = places.get(id);
    if (own) place = own;
    else if (!wereBefore.has(id)) place.push(id);
  }
  return [start, ...places.values()].flat();
}

/** The ids of all records, after the lists of a document and of two that were made from it. What one list lacks stands behind its neighbour of the next. */
export function orderOfAll(
  records: Readonly<Record<string, unknown>>,
  [from = [], own = [], other = []]: readonly (Ids | undefined)[],
): string[] {
  const order: string[] = [];
  for (const ids of [joinOrders(other, from, own) ?? [], own, other]) {
    let place = 0;
    for (const id of ids) {
      if (!Object.hasOwn(records, id)) continue;
      const known = order.indexOf(id);
      if (known < 0) order.splice(place, 0, id);
      place = (known < 0 ? place : known) + 1;
    }
  }
  return order;
}
