import { readLiterals } from './readLiterals';
import { type SequenceState, unpackSequences } from './unpackSequences';
import { ZstdOutput } from './ZstdOutput';
import {
  checkZstdFrames,
  compressedBlock,
  damagedBlock,
  readZstdBlocks,
  readZstdFrames,
  repeatedByte,
  type ZstdBlock,
} from './zstdFrames';

/**
 * Unpacks zstd that may come from anybody, and refuses frames that hold more than the limit or than they declare. The libraries for browsers
 * trust the lengths inside the data: there, a few hundred bytes can keep a page busy for minutes.
 */
export function decompressZstd(data: Uint8Array, limit: number): Uint8Array {
  const output = new ZstdOutput(checkZstdFrames(data, limit));
  for (const { size, start } of readZstdFrames(data, limit)) {
    output.beginFrame(size);
    const state: BlockState = { tables: [], distances: [1, 4, 8] };
    for (const block of readZstdBlocks(data, start)) unpackBlock(data, block, state, output);
    output.endFrame();
  }
  return output.bytes;
}

type BlockState = SequenceState & Pick<ReturnType<typeof readLiterals>, 'huffman'>;

function unpackBlock(
  data: Uint8Array,
  { type, size, start, end }: ZstdBlock,
  state: BlockState,
  output: ZstdOutput,
): void {
  if (type === repeatedByte) output.fill(data[start], size);
  else if (type !== compressedBlock) output.append(data, start, end);
  else {
    const { bytes, end: sequencesStart, ...known } = readLiterals(data, start, state.huffman);
    if (sequencesStart >= end) throw new Error(damagedBlock);
    Object.assign(state, known);
    unpackSequences(data, { start: sequencesStart, end }, bytes, state, output);
  }
}
