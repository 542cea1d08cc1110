import { guidToString } from '../identifiers/figGuid';
import type { FigRecordIndex, RecordDecoder } from './buildRecordIndex';
import { visitReferences } from './recordReferences';
import { parentIdOf } from './SourceIndex';

/**
 * The ids of all records that some pages need: what lies on them, the components, styles and slot contents that this uses, and what lies around
 * these. References to what the file doesn't have are passed over: who reads them will tell.
 */
export function collectPageDependencies(
  { index, resolve }: FigRecordIndex,
  pageIds: Iterable<string>,
  decode: RecordDecoder,
): ReadonlySet<string> {
  const contentIds = new Set<string>();
  const waiting = [...pageIds];
  for (let id = waiting.pop(); id !== undefined; id = waiting.pop()) {
    const header = index.sources.get(id);
    if (!header || contentIds.has(id)) continue;
    contentIds.add(id);
    for (const { guid } of index.children.get(id) ?? []) if (guid) waiting.push(guidToString(guid));
    visitReferences(decode(header), resolve, (reference) => {
      if (reference !== undefined) waiting.push(reference);
    });
  }
  const needed = new Set(contentIds);
  for (const id of needed) {
    const record = index.sources.get(id);
    const parentId = record && parentIdOf(record);
    if (parentId !== undefined) needed.add(parentId);
  }
  return needed;
}
