/** How far a wheel event scrolls, in pixels. Its `mode` tells that some devices count lines (1) or pages (2); `page` is the size of what scrolls. */
export function wheelDeltaPixels(delta: number, mode: number, page: number): number {
  if (mode === 1) return delta * 16;
  return mode === 2 ? delta * page : delta;
}
