/** An upright box in pixels; whose pixels, the holder says. */
export interface Box {
  minX: number;
  minY: number;
  maxX: number;
  maxY: number;
}
