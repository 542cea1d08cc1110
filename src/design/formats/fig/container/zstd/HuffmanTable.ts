import { BackwardBits } from './BackwardBits';
import { readFseTable } from './FseTable';
import { damagedBlock } from './zstdFrames';

/** A symbol and the length of its code for all that the next bits can be. */
export interface HuffmanTable {
  bitCount: number;
  symbols: Uint8Array;
  lengths: Uint8Array;
}

/** Reads the table from its description, and tells where that ends. */
export function readHuffmanTable(data: Uint8Array, start: number): { table: HuffmanTable; end: number } {
  const header = data[start];
  const isPacked = header < 128;
  const end = start + 1 + (isPacked ? header : (header - 126) >> 1);
  const weights = isPacked
    ? readPackedWeights(data, start + 1, end)
    : Array.from({ length: header - 127 }, (_, k) => (data[start + 1 + (k >> 1)] >> (k & 1 ? 0 : 4)) & 15);
  return { table: createHuffmanTable(weights), end };
}

const maxBitCount = 11;

/** The last weight isn't written: it makes the codes complete. A symbol of weight 0 doesn't occur; each further one doubles its share. */
function createHuffmanTable(weights: number[]): HuffmanTable {
  const share = weights.reduce((sum, weight) => sum + ((1 << weight) >> 1), 0);
  const bitCount = 32 - Math.clz32(share);
  const lastShare = (1 << bitCount) - share;
  const lastWeight = 32 - Math.clz32(lastShare);
  if (share === 0 || bitCount > maxBitCount || lastShare !== 1 << (lastWeight - 1)) throw new Error(damagedBlock);
  const size = 1 << bitCount;
  const table = { bitCount, symbols: new Uint8Array(size), lengths: new Uint8Array(size) };
  const allWeights = [...weights, lastWeight];
  let start = 0;
  for (let weight = 1; weight <= bitCount; weight++)
    for (const [symbol, each] of allWeights.entries()) {
      if (each !== weight) continue;
      const end = start + (1 << (weight - 1));
      table.symbols.fill(symbol, start, end);
      table.lengths.fill(bitCount + 1 - weight, start, end);
      start = end;
    }
  return table;
}

/** Two states take turns until the bits run out. */
function readPackedWeights(data: Uint8Array, start: number, end: number): number[] {
  const { table, end: bitsStart } = readFseTable(data, start, { maxAccuracy: 6, symbolCount: maxBitCount + 2 });
  const bits = new BackwardBits(data, bitsStart, end);
  let state = bits.read(table.accuracy);
  let otherState = bits.read(table.accuracy);
  const weights: number[] = [];
  while (bits.rest >= 0 && weights.length < 254) {
    weights.push(table.symbols[state]);
    const next = table.bases[state] + bits.read(table.bitCounts[state]);
    state = otherState;
    otherState = next;
  }
  if (bits.rest >= 0) throw new Error(damagedBlock);
  return [...weights, table.symbols[state]];
}
