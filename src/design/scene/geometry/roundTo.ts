/** Halves go up. null rounds nothing. */
export function roundTo(value: number, decimals: number | null): number {
  if (decimals === null) return value;
  const factor = 10 ** decimals;
  return Math.round(value * factor) / factor;
}

export function roundTo3(value: number): number {
  return roundTo(value, 3);
}
