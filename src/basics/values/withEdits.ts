import { isDeepEqual } from './isDeepEqual';
import { orderOfAll } from './joinOrders';
import { isRecord } from './valueChecks';

/** Tells by their paths what the values of a record are. */
export interface RecordShape {
  isSplit(path: readonly string[]): boolean;
  isItem(path: readonly string[]): boolean;
  /** The names of all items in a list that is split. */
  namesOf?(path: readonly string[], items: readonly unknown[]): readonly string[];
}

/**
 * `newer` with all that `edited` has other than `base`, which both were made from. Where they have changed the same value, the edit counts. A record
 * whose path `isSplit` names is compared field by field, and such a list item by item; any other value as a whole. `undefined` is one that isn't there.
 * What stands where `isItem` says is a thing of its own: it stays where one of the two has changed it and the other one deleted it.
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
  if (!shape.isSplit(path)) return edited;
  if (isRecord(edited) && isRecord(newer)) return joinFields([isRecord(base) ? base : {}, edited, newer], shape, path);
  const lists = [base ?? [], edited, newer];
  return lists.every(Array.isArray) ? joinItems(lists, shape, path) : edited;
}

type Fields = Readonly<Record<string, unknown>>;

function joinFields(versions: readonly Fields[], shape: RecordShape, path: readonly string[]): Fields {
  const [, edited, newer] = versions;
  const joined: Record<string, unknown> = {};
  for (const field of new Set([...Object.keys(newer), ...Object.keys(edited)])) {
    const [from, own, other] = versions.map((record) => fieldOf(record, field));
    const value = withEdits(from, own, other, shape, [...path, field]);
    if (value !== undefined) joined[field] = value;
  }
  return joined;
}

/** Lists in which two items have the same name are one value. */
function joinItems(lists: readonly unknown[][], shape: RecordShape, path: readonly string[]): readonly unknown[] {
  const names = lists.map((list) => shape.namesOf?.(path, list) ?? []);
  if (lists.some((list, k) => new Set(names[k]).size < list.length)) return lists[1];
  const named = lists.map((list, k) => Object.fromEntries(list.map((item, place) => [names[k][place], item])));
  const joined = joinFields(named, shape, path);
  return orderOfAll(joined, names).map((name) => joined[name]);
}

/** A field of a record, whose names may be those that every object has, like "toString". */
export function fieldOf(record: Readonly<Record<string, unknown>>, field: string): unknown {
  return Object.hasOwn(record, field) ? record[field] : undefined;
}
