/**
 * Shares of a colour, from 0 to 1, with three decimals. Players cut off what is left of a level of 255, so that a colour which is rounded down is darker
 * by one; importers round, and find the same level either way.
 */
export function roundColorUp(shares: readonly number[]): number[] {
  // What arithmetic adds to a number that has only three isn't rounded.
  return shares.map((share) => Math.ceil(share * 1000 - 1e-6) / 1000);
}
