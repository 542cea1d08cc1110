/*
 * Turns a flat list of records into two lookups by GUID text: the record itself, and the sorted
 * children of a parent. Records are first grouped in the order they come, and each group is sorted
 * once all are in.
 */
import { guidToString } from '../identifiers/figGuid';
import type { NodeChange } from '../schema/FigRecords';

/** The records of a file as a tree, by the texts of their GUIDs. */
export interface SourceIndex {
  readonly sources: ReadonlyMap<string, NodeChange>;
  /** Bottom-most first. */
  readonly children: ReadonlyMap<string, readonly NodeChange[]>;
}

export function buildSourceIndex(records: readonly NodeChange[]): SourceIndex {
  const sources = new Map<string, NodeChange>();
  const children = new Map<string, NodeChange[]>();
  for (const record of records) {
    // Without a GUID a record is in neither lookup, even if it names a parent.
    if (!record.guid) continue;
    const id = guidToString(record.guid);
    if (sources.has(id)) throw new Error(`Duplicate source node ${id}`);
    sources.set(id, record);
    // The parent may come later in the list or not at all; its children are grouped under its id
    // regardless.
    const parentId = parentIdOf(record);
    const siblings = parentId === undefined ? undefined : children.get(parentId);
    if (siblings) siblings.push(record);
    else if (parentId !== undefined) children.set(parentId, [record]);
  }
  for (const siblings of children.values()) siblings.sort(byPosition);
  return { sources, children };
}

export function parentIdOf({ parentIndex }: NodeChange): string | undefined {
  return parentIndex?.guid && guidToString(parentIndex.guid);
}

/** Positions are texts that sort as they stand. */
export function byPosition(a: NodeChange, b: NodeChange): number {
  const [first, second] = [a.parentIndex?.position ?? '', b.parentIndex?.position ?? ''];
  // Compares by code units, not by locale, so 'Z' comes before 'a'. A missing position counts as
  // empty text and sorts first.
  return first < second ? -1 : Number(first > second);
}
