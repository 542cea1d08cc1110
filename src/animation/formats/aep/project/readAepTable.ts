import type { AepChunk } from '../container/AepChunk';
import { readRiffU32 } from '../container/binaryFields';
import { failAep } from '../container/failAep';
import { findRiffList, riffChunkData } from '../container/findRiffChunk';

/** A list of equal records: keys or points. */
export interface AepTable {
  count: number;
  /** Bytes of a record. */
  recordSize: number;
  data: Uint8Array | undefined;
}

/** The table among the chunks; nothing when there is none or it is empty. Nobody has checked yet that the records are all there. */
export function readAepTable(
  chunks: readonly AepChunk[],
  littleEndian: boolean,
  badHeader: string,
): AepTable | undefined {
  const list = findRiffList(chunks, 'list');
  if (!list) return undefined;
  const header = riffChunkData(list.children, 'lhd3');
  if (!header || header.length < 24) return failAep(badHeader);
  const count = readRiffU32(header, 8, littleEndian);
  if (count === 0) return undefined;
  return { count, recordSize: readRiffU32(header, 16, littleEndian), data: riffChunkData(list.children, 'ldat') };
}
