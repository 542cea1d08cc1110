import type { Box } from '#basics';

/** Whether a box lies within another one, but for what gets lost in reckoning. */
export function contains(box: Box, { minX, minY, maxX, maxY }: Box): boolean {
  const tolerance = 0.01;
  return (
    minX >= box.minX - tolerance &&
    minY >= box.minY - tolerance &&
    maxX <= box.maxX + tolerance &&
    maxY <= box.maxY + tolerance
  );
}
