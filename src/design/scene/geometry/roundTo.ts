/** Halves go up. null rounds nothing. */
export function roundTo(value: number, decimals: number | null): number {
  if (decimals === null) return value;
  const factor = factors[decimals] ?? 10 ** decimals;
  return Math.round(value * factor) / factor;
}

// Looking them up is faster, and designs are full of numbers.
const factors = [1, 10, 100, 1000, 1e4, 1e5, 1e6];

export function roundTo3(value: number): number {
  return roundTo(value, 3);
}
