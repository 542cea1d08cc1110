/*
 * Checks the 12-byte header of a project file, takes the byte order from its signature and hands
 * the rest to the chunk reader. The checks go from cheap to specific, and each one failing ends
 * the reading with a message for the user.
 */
import type { AepChunk } from './AepChunk';
import { readFourCC } from './binaryFields';
import { failAep } from './failAep';
import { containerEnd, readRiffChunks } from './readRiffChunks';

/** Reads the tree of an After Effects project file. Files come in both byte orders. */
export function openAepContainer(bytes: unknown): { chunks: AepChunk[]; littleEndian: boolean } {
  // Twelve bytes cover the signature, the size and the four letters read below.
  if (!(bytes instanceof Uint8Array) || bytes.length < 12) return failAep('Choose a binary .aep project.');
  if (bytes.length > 33_554_432) failAep('Project exceeds the 32 MiB parser limit.');
  const signature = readFourCC(bytes, 0);
  if (!['RIFX', 'RIFF'].includes(signature) || readFourCC(bytes, 8) !== 'Egg!')
    failAep('Invalid AEP RIFX/RIFF Egg! signature.');
  const littleEndian = signature === 'RIFF';
  const end = containerEnd(bytes, littleEndian);
  // Bytes after the stated end are allowed; an end inside the header or beyond the bytes is not.
  if (end < 12 || end > bytes.length) failAep('Truncated AEP container.');
  return { chunks: readRiffChunks(bytes, littleEndian), littleEndian };
}
