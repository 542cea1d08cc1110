import { isDeepEqual } from './isDeepEqual';
import { fieldOf } from './withEdits';

/** All that a version says, by what it speaks of: such as a layer, by its id, with its fields. */
export type Statements = ReadonlyMap<string, Readonly<Record<string, unknown>>>;

/**
 * What `joined` lacks of two versions that were both made from `base`, or has twice, however it was joined: each value that only one of them has changed
 * must be in it, and so must each thing that one has added or changed, also where the other one deleted it. An order of ids only counts for those that
 * all versions have.
 */
export function lostInJoin(
  base: Statements,
  versions: readonly [Statements, Statements],
  joined: Statements,
): readonly string[] {
  const lost = [...joined.keys()].filter((name) => versions.every((version) => !version.has(name)));
  for (const [k, version] of versions.entries()) {
    for (const [name, thing] of version) {
      const [before, other = before, now] = [base, versions[1 - k], joined].map((each) => each.get(name));
      if (isDeepEqual(thing, before)) continue;
      if (!now) lost.push(name);
      else lost.push(...lostFields(before ?? {}, thing, other ?? {}, now).map((field) => `${name} ${field}`));
    }
  }
  return lost;
}

function lostFields(...versions: readonly Readonly<Record<string, unknown>>[]): readonly string[] {
  return [...new Set(versions.flatMap(Object.keys))].filter((field) => {
    const [before, changed, other, now] = commonOrders(versions.map((version) => fieldOf(version, field)));
    return isDeepEqual(before, other) && !isDeepEqual(before, changed) && !isDeepEqual(changed, now);
  });
}

function commonOrders(values: readonly unknown[]): readonly unknown[] {
  const orders = values.filter(isOrder);
  return values.map((value) =>
    isOrder(value) ? value.filter((id) => orders.every((order) => order.includes(id))) : value,
  );
}

const isOrder = (value: unknown): value is readonly string[] =>
  Array.isArray(value) && value.every((id) => typeof id === 'string');
