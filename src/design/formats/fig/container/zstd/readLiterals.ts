import { BackwardBits } from './BackwardBits';
import { type HuffmanTable, readHuffmanTable } from './HuffmanTable';
import { damagedBlock, maxBlockSize } from './zstdFrames';

/** The bytes of a block that are no repetition of earlier ones, and what the next block needs of it. */
export interface Literals {
  bytes: Uint8Array;
  /** Where the repetitions begin. */
  end: number;
  /** A block can do with the table of the one before. */
  huffman?: HuffmanTable;
}

export function readLiterals(data: Uint8Array, start: number, huffman: HuffmanTable | undefined): Literals {
  const type = data[start] & 3;
  const format = (data[start] >> 2) & 3;
  const isPacked = type >= 2;
  const headerLength = isPacked ? [3, 3, 4, 5][format] : [1, 2, 1, 3][format];
  const sizeBits = isPacked ? [10, 10, 14, 18][format] : [5, 12, 5, 20][format];
  const sizeShift = isPacked || format & 1 ? 4 : 3;
  const size = bitsAt(data, start, sizeShift, sizeBits);
  const contentStart = start + headerLength;
  const known = huffman && { huffman };
  if (size > maxBlockSize) throw new Error(damagedBlock);
  if (type === 0) {
    const end = contentStart + size;
    return { bytes: data.subarray(contentStart, end), end, ...known };
  }
  if (type === 1) return { bytes: new Uint8Array(size).fill(data[contentStart]), end: contentStart + 1, ...known };

  const end = contentStart + bitsAt(data, start, sizeShift + sizeBits, sizeBits);
  const description = type === 2 ? readHuffmanTable(data, contentStart) : { table: huffman, end: contentStart };
  const { table, end: streamsStart } = description;
  if (!table || end > data.length) throw new Error(damagedBlock);
  const bytes = new Uint8Array(size);
  if (format === 0) unpackStream(data, streamsStart, end, table, bytes);
  else unpackFourStreams(data, streamsStart, end, table, bytes);
  return { bytes, end, huffman: table };
}

/** A number of up to 18 bits, which the header of the literals has side by side. */
function bitsAt(data: Uint8Array, start: number, shift: number, count: number): number {
  let value = 0;
  for (let bit = 0; bit < count; bit++) {
    const place = shift + bit;
    value |= ((data[start + (place >> 3)] >> (place & 7)) & 1) << bit;
  }
  return value;
}

/** The lengths of the first three stand before them. */
function unpackFourStreams(data: Uint8Array, start: number, end: number, table: HuffmanTable, bytes: Uint8Array): void {
  const quarter = (bytes.length + 3) >> 2;
  let streamStart = start + 6;
  for (let k = 0; k < 4; k++) {
    const streamEnd = k === 3 ? end : streamStart + (data[start + 2 * k] | (data[start + 2 * k + 1] << 8));
    if (streamEnd > end) throw new Error(damagedBlock);
    unpackStream(
      data,
      streamStart,
      streamEnd,
      table,
      bytes.subarray(k * quarter, k === 3 ? bytes.length : (k + 1) * quarter),
    );
    streamStart = streamEnd;
  }
}

function unpackStream(data: Uint8Array, start: number, end: number, table: HuffmanTable, bytes: Uint8Array): void {
  const { bitCount, symbols, lengths } = table;
  const bits = new BackwardBits(data, start, end);
  for (let k = 0; k < bytes.length; k++) {
    const next = bits.peek(bitCount);
    bytes[k] = symbols[next];
    bits.skip(lengths[next]);
  }
  if (bits.rest !== 0) throw new Error(damagedBlock);
}
