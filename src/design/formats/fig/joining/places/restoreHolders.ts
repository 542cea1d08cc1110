import { isDeepEqual } from '#basics';
import { guidToString } from '../../identifiers/figGuid';
import type * as Fig from '../../schema/FigRecords';
import { withoutLayout, withoutOrder } from '../records/joinRecords';
import { isGroup, parentOf } from './inSamePlaces';

type Records = ReadonlyMap<string, Fig.NodeChange>;

/** Brings back what holds something that stays, with all that was deleted with it, and takes away groups that hold nothing any more. */
export function restoreHolders(
  joined: Map<string, Fig.NodeChange>,
  before: Records,
  versions: readonly Records[],
): void {
  restoreParents(joined, versions);
  restoreContents(joined, before, versions);
  removeEmptied(joined, before, versions);
}

/** Whoever changes or adds a layer keeps what it lies in, though that was deleted elsewhere. */
function restoreParents(joined: Map<string, Fig.NodeChange>, versions: readonly Records[]): void {
  for (const record of joined.values())
    for (const guid of [parentOf(record), holderOf(record)]) {
      if (!guid || joined.has(guid)) continue;
      const parent = versions.map((records) => records.get(guid)).find(Boolean);
      // The loop comes to it, too.
      if (parent) joined.set(guid, parent);
    }
}

/** What a layer lies in, or the collection of a variable. */
function holderOf(record: Fig.NodeChange | undefined): string | undefined {
  const { guid } = record?.variableSetID ?? {};
  return guid ? guidToString(guid) : parentOf(record);
}

/** What was deleted elsewhere and stays still has in it what was deleted with it. */
function restoreContents(joined: Map<string, Fig.NodeChange>, before: Records, versions: readonly Records[]): void {
  for (const [kept, elsewhere] of [versions, versions.toReversed()]) {
    const isBack = (guid: string): boolean => {
      const home = holderOf(kept.get(guid));
      // The hidden page is only there for what lies on it, which it says nothing of.
      if (home === undefined || kept.get(home)?.internalOnly) return false;
      return before.has(home) && !elsewhere.has(home) && (joined.has(home) || isBack(home));
    };
    const contents = [...kept].filter(([guid]) => !joined.has(guid) && isBack(guid));
    for (const [guid, record] of contents) joined.set(guid, record);
  }
}

/** A group that one device has dissolved while another one moved it holds nothing any more. */
function removeEmptied(joined: Map<string, Fig.NodeChange>, before: Records, versions: readonly Records[]): void {
  const holders = new Set(Array.from(joined.values(), parentOf));
  const said = (record: Fig.NodeChange | undefined) => record && withoutLayout(withoutOrder(record));
  for (const [guid, record] of joined) {
    const isDissolved = isGroup(record) && !holders.has(guid) && versions.some((records) => !records.has(guid));
    if (isDissolved && isDeepEqual(said(record), said(before.get(guid)))) joined.delete(guid);
  }
}
