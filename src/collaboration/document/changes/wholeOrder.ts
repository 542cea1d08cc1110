import { mergeOrder } from './mergeOrder';

/** The ids of all records, after the lists of a document and of two that were made from it. What one list lacks stands behind its neighbour of the next. */
export function wholeOrder(
  records: Readonly<Record<string, unknown>>,
  [from, own, other]: readonly (readonly string[] | undefined)[],
): readonly string[] {
  const order: string[] = [];
  for (const ids of [mergeOrder(other, from, own), own, other]) {
    let place = 0;
    for (const id of ids ?? []) {
      if (!Object.hasOwn(records, id)) continue;
      const known = order.indexOf(id);
      if (known < 0) order.splice(place, 0, id);
      place = (known < 0 ? place : known) + 1;
    }
  }
  return order;
}
