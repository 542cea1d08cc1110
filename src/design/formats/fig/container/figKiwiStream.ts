import { deflateSync } from 'fflate';
import { designLimits } from '#design/scene';
import { decodeKiwiBinarySchema } from '../../kiwi/binarySchema';
import type { KiwiSchema } from '../../kiwi/KiwiSchema';
import { withTodaysNames } from '../schema/withTodaysNames';
import { bytesAt, uint32At } from './fileBytes';
import { inflateBounded } from './inflateBounded';
import { decompressZstd } from './zstd/decompressZstd';
import { isZstd } from './zstd/zstdFrames';

/** A document as it stands in a .fig file: its schema, still deflated, and its message. */
export interface FigKiwiStream {
  schemaDeflated: Uint8Array;
  dataRaw: Uint8Array;
  version: number;
}

/** Nothing for bytes that are no such document. A message that was unpacked before can be handed in. */
export function readFigKiwiStream(bytes: Uint8Array, unpacked?: Uint8Array): FigKiwiStream | null {
  const chunks = parseFigKiwiChunks(bytes);
  if (!chunks) return null;
  const [schemaDeflated, message] = chunks;
  return { schemaDeflated, dataRaw: unpacked ?? decompressFigChunk(message), version: uint32At(bytes, magic.length) };
}

/** The schema, the message and whatever follows, each still packed. Nothing where one of the two is missing. */
export function parseFigKiwiChunks(bytes: Uint8Array): Uint8Array[] | null {
  if (!isFigKiwi(bytes)) return null;
  const chunks: Uint8Array[] = [];
  for (let offset = firstChunk; offset + 4 <= bytes.length; ) {
    const length = uint32At(bytes, offset);
    const rest = bytes.length - offset - 4;
    if (length > rest) {
      const claim = `chunk at offset ${offset} declares length ${length} but only ${rest} bytes remain`;
      throw new Error(`Corrupted .fig file: ${claim}`);
    }
    chunks.push(bytesAt(bytes, offset + 4, length));
    offset += 4 + length;
  }
  return chunks.length < 2 ? null : chunks;
}

export function decompressFigChunk(chunk: Uint8Array): Uint8Array {
  if (isZstd(chunk)) return decompressZstd(chunk, designLimits.unpackedBytes);
  try {
    return inflateBounded(chunk, designLimits.unpackedBytes);
  } catch (cause) {
    throw new Error('Failed to decompress fig-kiwi data chunk', { cause });
  }
}

/** The schema that a document brings along, in today's names. */
export function readFigSchema(schemaDeflated: Uint8Array): KiwiSchema {
  return withTodaysNames(decodeKiwiBinarySchema(inflateBounded(schemaDeflated, maxSchemaSize)));
}

/** The document of a new file, or with its own version that of a file which was read. */
export function writeFigKiwiContainer(schemaDeflated: Uint8Array, kiwiData: Uint8Array, version = 101): Uint8Array {
  const message = deflateSync(kiwiData);
  const bytes = new Uint8Array(firstChunk + 4 + schemaDeflated.length + 4 + message.length);
  const view = new DataView(bytes.buffer);
  bytes.set(new TextEncoder().encode(magic));
  view.setUint32(magic.length, version, true);
  view.setUint32(firstChunk, schemaDeflated.length, true);
  bytes.set(schemaDeflated, firstChunk + 4);
  view.setUint32(firstChunk + 4 + schemaDeflated.length, message.length, true);
  bytes.set(message, firstChunk + 4 + schemaDeflated.length + 4);
  return bytes;
}

export function isFigKiwi(bytes: Uint8Array): boolean {
  return String.fromCharCode(...bytes.subarray(0, magic.length)) === magic;
}

export const maxSchemaSize = 1024 * 1024;

const magic = 'fig-kiwi';
/** After the magic letters and the version. */
export const firstChunk = 12;
