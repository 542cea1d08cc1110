import { isDeepEqual } from '#basics';

/** What is the same in all of them; undefined where they differ. */
export function sharedValue<Item, Value>(items: readonly Item[], read: (item: Item) => Value): Value | undefined {
  const value = items.length ? read(items[0]) : undefined;
  return items.every((item) => isDeepEqual(read(item), value)) ? value : undefined;
}
