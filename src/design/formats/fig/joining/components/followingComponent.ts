import { isDeepEqual } from '#basics';
import { guidToString } from '../../identifiers/figGuid';
import type * as Fig from '../../schema/FigRecords';

type Records = ReadonlyMap<string, Fig.NodeChange>;
type Version = readonly [record: Fig.NodeChange | undefined, records: Records];

/**
 * What a layer was `before`, had its component been what it is `now`. Instances take over its size and how it lays out what it holds, which says nothing of
 * what somebody did to them.
 */
export function followingComponent(before: Version, now: Version): Fig.NodeChange | undefined {
  if (!before[0] || !now[0]) return before[0];
  const own = withoutTaken(now);
  const taken = Object.entries(now[0]).filter(([field]) => !Object.hasOwn(own, field));
  return { ...Object.fromEntries(taken), ...withoutTaken(before) };
}

/** The record without what an instance has from its component. */
export function withoutTaken([record = {}, records]: Version): Fig.NodeChange {
  const { symbolID } = record.symbolData ?? {};
  const component = symbolID && records.get(guidToString(symbolID));
  if (!component) return record;
  const known = new Map(Object.entries(component));
  return Object.fromEntries(
    Object.entries(record).filter(([field, value]) => !known.has(field) || !isDeepEqual(value, known.get(field))),
  );
}
