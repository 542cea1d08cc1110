/*
 * Goes down two nested values along the first key that is not deeply equal, until a side is no
 * object, and words that spot.
 */
import { isDeepEqual } from '#basics';

/** Where two states part, as a path with both values. */
export function firstDifference(expected: unknown, actual: unknown, path: string): string {
  if (isRecord(expected) && isRecord(actual)) {
    const [before, after] = [new Map(entriesOf(expected)), new Map(entriesOf(actual))];
    // A key that one side lacks counts too: { a: 1 } against {} at path s gives “s.a was 1 and is
    // undefined”.
    for (const key of new Set([...before.keys(), ...after.keys()]))
      if (!isDeepEqual(before.get(key), after.get(key)))
        return firstDifference(before.get(key), after.get(key), `${path}.${key}`);
  }
  // JSON would write a map as {}, so its pairs are listed instead.
  const text = (value: unknown) => JSON.stringify(value, (_, each) => (each instanceof Map ? [...each] : each));
  return `${path} was ${text(expected)} and is ${text(actual)}`;
}

function isRecord(value: unknown): value is object {
  return typeof value === 'object' && value !== null;
}

function entriesOf(record: object): (readonly [unknown, unknown])[] {
  return record instanceof Map ? [...record] : Object.entries(record);
}
