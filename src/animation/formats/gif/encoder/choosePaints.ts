import { choosePalette } from './choosePalette';
import { unseenDifference } from './colorDifference';
import type { ColorCount } from './countColors';
import { type ColorMixes, mixColors } from './mixColors';

/** The colours of one frame, and how its pixels are painted with them. */
export interface Paints {
  palette: Uint32Array;
  mixes: ColorMixes;
  /** The palette is the file's common one, which may have grown. */
  isCommon: boolean;
}

/** One less than a GIF's palettes hold: the last index stands for pixels that stay as they are. */
export const mostPaints = 255;

/** The mean difference of changed pixels from which on they get a palette of their own; for a frame that changes as a whole, 1. */
const mostDifference = 12;

/** The mean difference over a frame's pixels that isn't worth another colour. */
const unseenMean = 0.03;

/** Keeps to the common palette while that shows the frame well, since a palette of its own makes each frame larger. */
export function choosePaints(count: ColorCount, common: Uint32Array, framePixels: number): Paints {
  const unseenError = framePixels * unseenMean;
  const grown = withMissingColors(count, common, unseenError);
  const mixes = mixColors(count.colors, grown);
  if (!common.length || totalError(count, mixes) <= Math.min(framePixels, mostDifference * count.places.length))
    return { palette: grown, mixes, isCommon: true };
  const own = choosePalette(count, mostPaints, unseenError);
  return { palette: own, mixes: mixColors(count.colors, own), isCommon: false };
}

/** Takes in only what the palette lacks visibly. Each shade of a soft edge would soon fill it, and makes frames larger that use it. */
function withMissingColors({ colors, counts }: ColorCount, common: Uint32Array, unseenError: number): Uint32Array {
  if (common.length === mostPaints) return common;
  const { distance } = mixColors(colors, common);
  const missing = Uint32Array.from(colors.keys()).filter((k) => !common.length || distance[k] > unseenDifference);
  const added = choosePalette(
    { colors: missing.map((k) => colors[k]), counts: missing.map((k) => counts[k]) },
    mostPaints - common.length,
    unseenError,
  );
  return Uint32Array.of(...common, ...added);
}

function totalError({ counts }: ColorCount, { distance }: ColorMixes): number {
  return counts.reduce((sum, pixels, k) => sum + pixels * distance[k], 0);
}
