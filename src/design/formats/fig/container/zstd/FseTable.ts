import { damagedBlock } from './zstdFrames';

/** A finite-state entropy code: each state stands for a symbol, and the next state is its base and that many further bits. */
export interface FseTable {
  /** States are numbers of that many bits. */
  accuracy: number;
  symbols: Uint8Array;
  bitCounts: Uint8Array;
  bases: Uint16Array;
}

/** The table of symbols that occur so often. -1 stands for less than once. */
export function createFseTable(frequencies: readonly number[], accuracy: number): FseTable {
  const size = 1 << accuracy;
  const table = {
    accuracy,
    symbols: new Uint8Array(size),
    bitCounts: new Uint8Array(size),
    bases: new Uint16Array(size),
  };
  let rareStart = size;
  for (const [symbol, frequency] of frequencies.entries()) if (frequency < 0) table.symbols[--rareStart] = symbol;
  const step = (size >> 1) + (size >> 3) + 3;
  let state = 0;
  for (const [symbol, frequency] of frequencies.entries())
    for (let rest = frequency; rest > 0; rest--) {
      table.symbols[state] = symbol;
      do state = (state + step) & (size - 1);
      while (state >= rareStart);
    }
  const occurrences = frequencies.map(Math.abs);
  for (const [state, symbol] of table.symbols.entries()) {
    const occurrence = occurrences[symbol]++;
    const bitCount = accuracy - 31 + Math.clz32(occurrence);
    table.bitCounts[state] = bitCount;
    table.bases[state] = (occurrence << bitCount) - size;
  }
  return table;
}

/** The table for a single symbol, which takes no bits. */
export function repeatSymbol(symbol: number): FseTable {
  return { accuracy: 0, symbols: Uint8Array.of(symbol), bitCounts: new Uint8Array(1), bases: new Uint16Array(1) };
}

/** Reads how often each symbol occurs, and tells where the description ends. */
export function readFseTable(
  data: Uint8Array,
  start: number,
  { maxAccuracy, symbolCount }: { maxAccuracy: number; symbolCount: number },
): { table: FseTable; end: number } {
  let position = 8 * start;
  const peek = (count: number) => {
    const index = position >> 3;
    const bits = data[index] | (data[index + 1] << 8) | (data[index + 2] << 16);
    return (bits >> (position & 7)) & ((1 << count) - 1);
  };
  const accuracy = peek(4) + 5;
  position += 4;
  const frequencies: number[] = [];
  let rest = accuracy > maxAccuracy ? -1 : 1 << accuracy;
  while (rest > 0) {
    // Values up to rest + 1 are possible; the smaller ones take a bit less.
    const bitCount = 32 - Math.clz32(rest + 1);
    const shortCount = (1 << bitCount) - rest - 2;
    const short = peek(bitCount - 1);
    const long = peek(bitCount);
    position += short < shortCount ? bitCount - 1 : bitCount;
    const value = short < shortCount ? short : long >= 1 << (bitCount - 1) ? long - shortCount : long;
    frequencies.push(value - 1);
    rest -= Math.abs(value - 1);
    for (let zeros = value === 1 ? 3 : 0; zeros === 3; ) {
      zeros = peek(2);
      position += 2;
      for (let k = 0; k < zeros; k++) frequencies.push(0);
    }
    if (frequencies.length > symbolCount) throw new Error(damagedBlock);
  }
  if (rest < 0) throw new Error(damagedBlock);
  return { table: createFseTable(frequencies, accuracy), end: (position + 7) >> 3 };
}
