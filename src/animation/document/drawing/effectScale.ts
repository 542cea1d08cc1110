/**
 * How large effects take a frame to be shown of which each pixel is drawn as so many. What is too fine for the screen would be missing in it otherwise.
 * Never more than its own size, and in steps of a fifth, since each draws them anew.
 */
export function effectScale(scale: number): number {
  return scale > 0 && scale < 1 ? 2 ** (Math.floor(4 * Math.log2(scale)) / 4) : 1;
}
