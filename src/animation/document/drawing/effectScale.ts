/**
 * The scale for which effects are written in a frame that is drawn at `scale`: what is too fine for the screen would be missing in it otherwise. Never more
 * than 1, and in steps of a fifth, since each step draws them anew.
 */
export function effectScale(scale: number): number {
  return scale > 0 && scale < 1 ? 2 ** (Math.floor(4 * Math.log2(scale)) / 4) : 1;
}
