import type { Layer } from '#animation/document';
import type { WrittenFrame } from '../LottieSource';

/**
 * The frames on which the studio shows the layer, as a first one and the one after the last: an out point counts as shown unless it is exclusive.
 * Whole numbers, since players round others each in their own way.
 */
export function layerFrames(
  { inPoint, outPoint, exclusiveEnd }: Layer,
  { fps, duration, lateness = 0 }: Pick<WrittenFrame, 'fps' | 'duration' | 'lateness'>,
): { ip: number; op: number } {
  const ip = Math.ceil(Math.max(0, inPoint) * fps + lateness - tolerance);
  const endsWithFrame = exclusiveEnd && outPoint <= duration;
  const end = Math.min(outPoint, duration) * fps + lateness;
  return { ip, op: endsWithFrame ? Math.ceil(end - tolerance) : Math.floor(end + tolerance) + 1 };
}

const tolerance = 1e-6;
