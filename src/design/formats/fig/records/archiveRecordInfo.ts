import { guidToString } from '../identifiers/figGuid';
import type { NodeChange } from '../schema/FigRecords';

/** What a file's records say together, so that new ones get names and numbers of their own. */
export interface ArchiveRecordInfo {
  /** The ids of all records, also of removed ones. */
  readonly recordIds: readonly string[];
  readonly blobCount: number;
  readonly nextLocalId: number;
  readonly imageHashes: readonly string[];
  readonly documentId: string | null;
}

export function archiveRecordInfo(
  records: readonly NodeChange[],
  blobCount: number,
  imageHashes: Iterable<string>,
): ArchiveRecordInfo {
  const document = records.find(({ type }) => type === 'DOCUMENT')?.guid;
  return {
    recordIds: records.flatMap(({ guid }) => (guid ? [guidToString(guid)] : [])),
    blobCount,
    nextLocalId: largestLocalId(records) + 1,
    imageHashes: [...imageHashes],
    documentId: document ? guidToString(document) : null,
  };
}

/** The largest local id with which any record names something; other sessions count for themselves. */
function largestLocalId(value: unknown): number {
  if (typeof value !== 'object' || value === null || ArrayBuffer.isView(value)) return 0;
  if ('localID' in value && 'sessionID' in value) return Number(value.sessionID) <= 1 ? Number(value.localID) : 0;
  return Object.values(value).reduce<number>((largest, field) => Math.max(largest, largestLocalId(field)), 0);
}
