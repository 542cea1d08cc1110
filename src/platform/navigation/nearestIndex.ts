/** The index of the centre nearest to `x`; −1 when there is none. Items that can't be chosen lie at infinity. */
export function nearestIndex(centres: readonly number[], x: number): number {
  const distances = centres.map((centre) => Math.abs(centre - x));
  return distances.indexOf(Math.min(...distances));
}
