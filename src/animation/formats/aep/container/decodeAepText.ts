import type { AepChunk } from './AepChunk';
import { readFourCC, readRiffU32 } from './binaryFields';
import { failAep } from './failAep';
import { riffChunkData } from './findRiffChunk';

/** The text of a field up to its first zero byte; empty when there is no field. */
export function decodeAepText(bytes: Uint8Array | undefined): string {
  if (!bytes) return '';
  const end = bytes.indexOf(0);
  const length = end < 0 ? bytes.length : end;
  if (length > 65_536) failAep('Text field is too large.');
  return new TextDecoder().decode(bytes.subarray(0, length));
}

/** The name in a name chunk, whose text may stand in a chunk of its own, in a record with its length, or alone. */
export function readAepDisplayName(chunk: AepChunk | undefined): string {
  if (!chunk) return '';
  if (chunk.type !== undefined) return decodeAepText(riffChunkData(chunk.children, 'Utf8'));
  const { data } = chunk;
  if (data.length < 8 || readFourCC(data, 0) !== 'Utf8') return decodeAepText(data);
  // The length is big-endian in every file.
  const end = 8 + readRiffU32(data, 4, false);
  return decodeAepText(end <= data.length ? data.subarray(8, end) : data);
}
