import { isDeepEqual } from './isDeepEqual';
import { isRecord } from './valueChecks';

/** Tells by their paths what the values of a record are. */
export interface RecordShape {
  isSplit(path: readonly string[]): boolean;
  isItem(path: readonly string[]): boolean;
}

/**
 * `newer` with all that `edited` has other than `base`, which both were made from. Where they have changed the same value, the edit counts. A record
 * whose path `isSplit` names is compared field by field, and any other value as a whole; `undefined` is one that isn't there. What stands where
 * `isItem` says is a thing of its own: it stays where one of the two has changed it and the other one deleted it.
 */
export function withEdits(
  base: unknown,
  edited: unknown,
  newer: unknown,
  shape: RecordShape,
  path: readonly string[] = [],
): unknown {
  if (isDeepEqual(base, edited)) return newer;
  if (isDeepEqual(base, newer)) return edited;
  if (edited === undefined && shape.isItem(path)) return newer;
  if (!isRecord(edited) || !isRecord(newer) || !shape.isSplit(path)) return edited;
  const before = isRecord(base) ? base : {};
  const merged: Record<string, unknown> = {};
  for (const field of new Set([...Object.keys(newer), ...Object.keys(edited)])) {
    const [from, own, other] = [before, edited, newer].map((record) => fieldOf(record, field));
    const value = withEdits(from, own, other, shape, [...path, field]);
    if (value !== undefined) merged[field] = value;
  }
  return merged;
}

/** A field of a record, whose names may be those that every object has, like "toString". */
export function fieldOf(record: Readonly<Record<string, unknown>>, field: string): unknown {
  return Object.hasOwn(record, field) ? record[field] : undefined;
}
