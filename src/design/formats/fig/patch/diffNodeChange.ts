/*
 * Compares two versions of a record and gives the smallest patch it can: fields to set, fields to
 * unset and, for the two long lists of an instance, changes entry by entry. Those lists are
 * matched by guid path first. A list that can't be matched that way stays an ordinary field and is
 * set whole when it differs.
 */
import { isDeepEqual } from '#basics';
import type { FieldChanges, FigFieldPatch, FigListPatch } from '../archive/FigPatch';
import type * as Fig from '../schema/FigRecords';
import { guidPathKey } from '../writing/identity/instanceAddresses';

/** What a record says other than it did; nothing when it says the same. */
export function diffNodeChange(before: Fig.NodeChange, after: Fig.NodeChange): FigFieldPatch | undefined {
  // A patch names its record by guid, so a record without one gives nothing, just as an unchanged
  // one does.
  if (!after.guid) return undefined;
  const symbolOverrides = diffSymbolData(before, after);
  const derivedSymbolData =
    before.derivedSymbolData && after.derivedSymbolData
      ? diffGuidPathList(before.derivedSymbolData, after.derivedSymbolData)
      : undefined;
  // A list that was compared by entries is kept out of the plain comparison even if no entry
  // differs. Otherwise it would be set whole beside its own entries.
  const inLists = [...(symbolOverrides ? ['symbolData'] : []), ...(derivedSymbolData ? ['derivedSymbolData'] : [])];
  const { set, unset } = diffFields(before, after, inLists);
  const lists = {
    ...(symbolOverrides && hasChanges(symbolOverrides) && { symbolOverrides }),
    ...(derivedSymbolData && hasChanges(derivedSymbolData) && { derivedSymbolData }),
  };
  const isSame = !Object.keys(set).length && !unset.length && !Object.keys(lists).length;
  return isSame ? undefined : { guid: after.guid, set, unset, ...lists };
}

function diffFields(before: Fig.NodeChange, after: Fig.NodeChange, ignored: readonly string[]): FieldChanges {
  // A field that `before` lacks reads as undefined and so counts as changed once it has a value.
  // From { name: 'Box', opacity: 1 } to { name: 'Crate' } this sets the name and unsets opacity.
  const changed = Object.entries(after).filter(
    ([field, value]) => !ignored.includes(field) && !isDeepEqual(value, Reflect.get(before, field)),
  );
  return { set: Object.fromEntries(changed), unset: Object.keys(before).filter((field) => !(field in after)) };
}

/** Only when nothing but the overrides has changed. */
function diffSymbolData({ symbolData: before }: Fig.NodeChange, { symbolData: after }: Fig.NodeChange) {
  if (!before || !after) return undefined;
  // A missing override list counts as an empty one.
  const { symbolOverrides: earlier = [], ...restBefore } = before;
  const { symbolOverrides: later = [], ...restAfter } = after;
  return isDeepEqual(restBefore, restAfter) ? diffGuidPathList(earlier, later) : undefined;
}

function hasChanges({ entries, removed }: FigListPatch): boolean {
  return entries.length > 0 || removed.length > 0;
}

/** Nothing when a list names a layer twice, for then its entries can't be told apart. */
function diffGuidPathList(
  before: readonly Fig.NodeChange[],
  after: readonly Fig.NodeChange[],
): FigListPatch | undefined {
  const earlier = byPath(before);
  const later = byPath(after);
  // Entries with the same path fall together in the map, which makes it smaller than the list.
  // Entries without any path share one key, too.
  if (earlier.size < before.length || later.size < after.length) return undefined;
  const entries = [...later].flatMap(([key, { guidPath, ...fields }]) => {
    // An entry that is new is compared with an empty record, so all its fields that have a value
    // are set.
    const { guidPath: _path, ...known } = earlier.get(key) ?? {};
    const changes = diffFields(known, fields, []);
    return Object.keys(changes.set).length || changes.unset.length ? [{ path: guidPath?.guids ?? [], ...changes }] : [];
  });
  const removed = [...earlier].flatMap(([key, { guidPath }]) => (later.has(key) ? [] : [guidPath?.guids ?? []]));
  return { entries, removed };
}

function byPath(list: readonly Fig.NodeChange[]): ReadonlyMap<string, Fig.NodeChange> {
  return new Map(list.map((entry) => [guidPathKey(entry.guidPath?.guids ?? []), entry]));
}
