import { guidToString } from '../identifiers/figGuid';
import type { NodeChange } from '../schema/FigRecords';
import type { FigRecordIndex, RecordDecoder } from './buildRecordIndex';
import { parentIdOf } from './SourceIndex';
import { visitReferences } from './visitReferences';

/**
 * The heads of all records that some pages need: what lies on them, the components, styles and slot contents that this uses, and what lies around
 * these. References to what the file doesn't have are passed over: who reads them will tell.
 */
export function collectPageDependencies(
  { index, resolve }: FigRecordIndex,
  pageIds: Iterable<string>,
  decode: RecordDecoder,
): ReadonlySet<NodeChange> {
  const needed = new Set<NodeChange>();
  const add = (id: string | undefined) => {
    const header = id === undefined ? undefined : index.sources.get(id);
    if (header) needed.add(header);
  };
  for (const id of pageIds) add(id);
  // A set shows what is added to it on the way, too.
  for (const header of needed) {
    for (const child of index.children.get(header.guid ? guidToString(header.guid) : '') ?? []) needed.add(child);
    visitReferences(decode(header), resolve, add);
  }
  for (const header of needed) add(parentIdOf(header));
  return needed;
}
