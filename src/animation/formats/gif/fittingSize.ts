import type { CompositionFrame } from '#animation/document';
import { maxExportBytes } from '../video/videoLimits';

/** How many bytes a frame takes at half and at a quarter of its size. */
export interface FrameBytes {
  half: number;
  quarter: number;
}

/**
 * A smaller size of the project for which its GIF will probably stay within the limit; nothing while it may do so in this one. `first` is the first
 * frame, which alone holds the whole picture, and `changes` are what some of the others change in the one before them.
 */
export function fittingSize(
  { width, height }: Pick<CompositionFrame, 'width' | 'height'>,
  frameCount: number,
  first: FrameBytes,
  changes: readonly FrameBytes[],
): { width: number; height: number } | undefined {
  const bytesAt = (size: keyof FrameBytes, counted = changes) => {
    const sum = counted.reduce((all, frame) => all + frame[size], 0);
    return first[size] + (sum / changes.length) * (frameCount - 1);
  };
  const half = bytesAt('half');
  /** By how much a GIF grows when its sides are doubled. */
  const growth = half / bytesAt('quarter');
  // Something may move for hardly longer than one of the frames shows, so the largest change doesn't count against a GIF.
  const smaller = changes.toSorted((one, other) => one.half - other.half).slice(0, -1);
  if (bytesAt('half', smaller) * growth <= maxExportBytes) return undefined;
  const room = (advisedShare * maxExportBytes) / half;
  // The less the sides change, the less is won; the more they grow, the more is lost.
  const power = room < 1 ? Math.min(1.7, Math.log2(growth)) : 2;
  const scale = Math.min(0.95, 0.5 * room ** (1 / power));
  const widest = Math.floor(width * scale);
  // Most often one in the same proportion is hardly smaller.
  for (let side = widest; side > 0.9 * widest; side--)
    if ((side * height) % width === 0) return { width: side, height: (side * height) / width };
  return { width: widest, height: Math.floor(height * scale) };
}

/** How much of the limit the advised size may take, as frames that weren't looked at may change more. */
const advisedShare = 0.85;
