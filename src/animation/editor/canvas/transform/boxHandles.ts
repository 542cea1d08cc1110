import type { Box, Vector } from '#basics';

/** Corners count from the top left to the right, then the lower two; 3 less the number is the opposite one. */
export function boxCorner({ minX, minY, maxX, maxY }: Box, corner: number): Vector {
  return [corner % 2 ? maxX : minX, corner < 2 ? minY : maxY];
}

/** The middles of the left, top, right and bottom side, in this order. */
export function boxSide({ minX, minY, maxX, maxY }: Box, side: number): Vector {
  if (side % 2) return [(minX + maxX) / 2, side === 1 ? minY : maxY];
  return [side === 0 ? minX : maxX, (minY + maxY) / 2];
}
