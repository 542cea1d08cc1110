import type { AepChunk } from './AepChunk';
import { readFourCC, readRiffU32 } from './binaryFields';
import { failAep } from './failAep';

/** The chunks of the container's top level, whose signature and size have been checked. */
export function readRiffChunks(bytes: Uint8Array, littleEndian: boolean): AepChunk[] {
  let count = 0;

  function readList(start: number, end: number, depth: number): AepChunk[] {
    if (depth > deepestNesting) failAep('Chunk nesting limit exceeded.');
    const chunks: AepChunk[] = [];
    let cursor = start;
    while (cursor < end) {
      if (end - cursor < 8) failAep('Truncated chunk header.');
      count += 1;
      if (count > mostChunks) failAep('Chunk count limit exceeded.');
      const tag = readFourCC(bytes, cursor);
      const size = readRiffU32(bytes, cursor + 4, littleEndian);
      const dataStart = cursor + 8;
      const dataEnd = dataStart + size;
      if (dataEnd > end) failAep(`Chunk ${tag} exceeds its container.`);
      const data = bytes.subarray(dataStart, dataEnd);
      if (tag === 'LIST') {
        if (size < 4) failAep('Truncated LIST type.');
        const type = readFourCC(data, 0);
        // This one holds text in a format of its own.
        const children = type === 'btdk' ? [] : readList(dataStart + 4, dataEnd, depth + 1);
        chunks.push({ tag, type, data, children });
      } else chunks.push({ tag, data, children: [] });
      cursor = dataEnd + (size % 2);
    }
    if (cursor > end) failAep('Missing odd-chunk padding.');
    return chunks;
  }

  return readList(12, containerEnd(bytes, littleEndian), 0);
}

/** Where the container ends; what follows is no part of the project. */
export function containerEnd(bytes: Uint8Array, littleEndian: boolean): number {
  return readRiffU32(bytes, 4, littleEndian) + 8;
}

const deepestNesting = 64;
const mostChunks = 100_000;
