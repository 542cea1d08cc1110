import { BackwardBits } from './BackwardBits';
import { createFseTable, type FseTable, readFseTable, repeatSymbol } from './FseTable';
import type { ZstdOutput } from './ZstdOutput';
import { damagedBlock } from './zstdFrames';

/** What the blocks of a frame take over from each other. */
export interface SequenceState {
  /** For the lengths of literals, the distances and the lengths of repetitions. */
  tables: (FseTable | undefined)[];
  /** The last three distances, which short codes stand for. */
  distances: [number, number, number];
}

/** Adds the literals of a block, and between them the repetitions of earlier bytes that its sequences tell. */
export function unpackSequences(
  data: Uint8Array,
  { start, end }: { start: number; end: number },
  literals: Uint8Array,
  state: SequenceState,
  output: ZstdOutput,
): void {
  const { count, modesStart } = readCount(data, start);
  let position = 0;
  if (count > 0) {
    const bits = new BackwardBits(data, readTables(data, modesStart, state), end);
    const [literalTable, distanceTable, matchTable] = state.tables as FseTable[]; // readTables has just set all three
    let literalState = bits.read(literalTable.accuracy);
    let distanceState = bits.read(distanceTable.accuracy);
    let matchState = bits.read(matchTable.accuracy);
    for (let rest = count; rest > 0; rest--) {
      const distanceCode = distanceTable.symbols[distanceState];
      const distance = ((1 << distanceCode) >>> 0) + bits.read(distanceCode);
      const matchCode = matchTable.symbols[matchState];
      const matchLength = matchBases[matchCode] + bits.read(matchBits[matchCode]);
      const literalCode = literalTable.symbols[literalState];
      const literalLength = literalBases[literalCode] + bits.read(literalBits[literalCode]);
      if (position + literalLength > literals.length) throw new Error(damagedBlock);
      output.append(literals, position, position + literalLength);
      position += literalLength;
      output.repeat(resolveDistance(distance, literalLength, state.distances), matchLength);
      if (rest === 1) break;
      literalState = literalTable.bases[literalState] + bits.read(literalTable.bitCounts[literalState]);
      matchState = matchTable.bases[matchState] + bits.read(matchTable.bitCounts[matchState]);
      distanceState = distanceTable.bases[distanceState] + bits.read(distanceTable.bitCounts[distanceState]);
    }
    if (bits.rest !== 0) throw new Error(damagedBlock);
  }
  output.append(literals, position, literals.length);
}

function readCount(data: Uint8Array, start: number): { count: number; modesStart: number } {
  const [first, second, third] = data.subarray(start, start + 3);
  if (first < 128) return { count: first, modesStart: start + 1 };
  if (first < 255) return { count: ((first - 128) << 8) + second, modesStart: start + 2 };
  return { count: second + (third << 8) + 0x7f00, modesStart: start + 3 };
}

/** Finds the three tables, each described in one of four ways, and tells where the descriptions end. */
function readTables(data: Uint8Array, start: number, { tables }: SequenceState): number {
  const modes = data[start];
  let end = start + 1;
  for (const [index, kind] of tableKinds.entries()) {
    const mode = (modes >> (6 - 2 * index)) & 3;
    if (mode === 0) tables[index] = kind.usual;
    else if (mode === 1) tables[index] = repeatSymbol(data[end++]);
    else if (mode === 2) ({ table: tables[index], end } = readFseTable(data, end, kind));
    const table = tables[index];
    if (!table || table.symbols.some((symbol) => symbol >= kind.symbolCount)) throw new Error(damagedBlock);
  }
  return end;
}

/** The lowest values stand for one of the last three distances. Directly after another repetition, the last one can't be meant. */
function resolveDistance(value: number, literalLength: number, distances: [number, number, number]): number {
  const index = value > 3 ? value : value - (literalLength > 0 ? 1 : 0);
  if (index === 0) return distances[0];
  const distance = value > 3 ? value - 3 : index < 3 ? distances[index] : distances[0] - 1;
  if (index > 1) distances[2] = distances[1];
  distances[1] = distances[0];
  distances[0] = distance;
  return distance;
}

// biome-ignore-start format: these tables are easier to compare in rows
const literalBases = [
  0, 1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11, 12, 13, 14, 15, 16, 18, 20, 22, 24, 28, 32, 40, 48, 64, 128, 256, 512, 1024,
  2048, 4096, 8192, 16384, 32768, 65536,
];
const literalBits = [
  0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 1, 1, 1, 1, 2, 2, 3, 3, 4, 6, 7, 8, 9, 10, 11, 12, 13, 14, 15, 16,
];
const matchBases = [
  3, 4, 5, 6, 7, 8, 9, 10, 11, 12, 13, 14, 15, 16, 17, 18, 19, 20, 21, 22, 23, 24, 25, 26, 27, 28, 29, 30, 31, 32, 33,
  34, 35, 37, 39, 41, 43, 47, 51, 59, 67, 83, 99, 131, 259, 515, 1027, 2051, 4099, 8195, 16387, 32771, 65539,
];
const matchBits = [
  0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 1, 1, 1, 1, 2, 2, 3,
  3, 4, 4, 5, 7, 8, 9, 10, 11, 12, 13, 14, 15, 16,
];
const usualLiterals = [
  4, 3, 2, 2, 2, 2, 2, 2, 2, 2, 2, 2, 2, 1, 1, 1, 2, 2, 2, 2, 2, 2, 2, 2, 2, 3, 2, 1, 1, 1, 1, 1, -1, -1, -1, -1,
];
const usualDistances = [1, 1, 1, 1, 1, 1, 2, 2, 2, 1, 1, 1, 1, 1, 1, 1, 1, 1, 1, 1, 1, 1, 1, 1, -1, -1, -1, -1, -1];
const usualMatches = [
  1, 4, 3, 2, 2, 2, 2, 2, 2, 1, 1, 1, 1, 1, 1, 1, 1, 1, 1, 1, 1, 1, 1, 1, 1, 1, 1, 1, 1, 1, 1, 1, 1, 1, 1, 1, 1, 1, 1,
  1, 1, 1, 1, 1, 1, 1, -1, -1, -1, -1, -1, -1, -1,
];
// biome-ignore-end format: the rest is code

/** In the order in which their tables are described. */
const tableKinds = [
  { usual: createFseTable(usualLiterals, 6), maxAccuracy: 9, symbolCount: 36 },
  { usual: createFseTable(usualDistances, 5), maxAccuracy: 8, symbolCount: 32 },
  { usual: createFseTable(usualMatches, 6), maxAccuracy: 9, symbolCount: 53 },
];
