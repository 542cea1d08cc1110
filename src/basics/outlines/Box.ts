/** An upright box in pixels; whose pixels, the holder says. One that holds nothing has infinite minima and maxima below them. */
export interface Box {
  minX: number;
  minY: number;
  maxX: number;
  maxY: number;
}

/** The smallest box that holds all of the boxes. */
export function boxAround(boxes: readonly Box[]): Box {
  const all = { minX: Infinity, minY: Infinity, maxX: -Infinity, maxY: -Infinity };
  for (const box of boxes) {
    all.minX = Math.min(all.minX, box.minX);
    all.minY = Math.min(all.minY, box.minY);
    all.maxX = Math.max(all.maxX, box.maxX);
    all.maxY = Math.max(all.maxY, box.maxY);
  }
  return all;
}

/** What two boxes have in common, or null when they lie apart. */
export function commonBox(a: Box, b: Box): Box | null {
  const common = {
    minX: Math.max(a.minX, b.minX),
    minY: Math.max(a.minY, b.minY),
    maxX: Math.min(a.maxX, b.maxX),
    maxY: Math.min(a.maxY, b.maxY),
  };
  return common.maxX < common.minX || common.maxY < common.minY ? null : common;
}
