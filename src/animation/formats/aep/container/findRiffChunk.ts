/*
 * Searches one array of sibling chunks by tag for plain chunks and by list type for LIST chunks,
 * without descending into children, so a nested chunk is reached one level at a time.
 */
import type { AepChunk } from './AepChunk';

/** The first chunk with the tag that is no list. */
export function findRiffChunk(chunks: readonly AepChunk[], tag: string): AepChunk | undefined {
  return chunks.find((chunk) => chunk.tag === tag && chunk.type === undefined);
}

/**
 * An empty chunk gives an array of length zero, a missing one undefined.
 */
export function riffChunkData(chunks: readonly AepChunk[], tag: string): Uint8Array | undefined {
  return findRiffChunk(chunks, tag)?.data;
}

export function findRiffList(chunks: readonly AepChunk[], type: string): AepChunk | undefined {
  return chunks.find((chunk) => chunk.type === type);
}

export function findRiffLists(chunks: readonly AepChunk[], type: string): AepChunk[] {
  return chunks.filter((chunk) => chunk.type === type);
}
