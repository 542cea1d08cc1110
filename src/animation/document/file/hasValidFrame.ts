import { isIntegerWithin, isNumberWithin } from '#basics';
import { compositionSeconds } from '../checks/projectLimits';
import type { CompositionFrame } from '../project/AnimationProject';

/** Whether something out of a file is as large, long and fast as a composition may be. */
export function hasValidFrame({
  width,
  height,
  fps,
  duration,
}: Partial<Record<keyof CompositionFrame, unknown>>): boolean {
  return (
    isIntegerWithin(width, 16, 4096) &&
    isIntegerWithin(height, 16, 4096) &&
    isIntegerWithin(fps, 1, 60) &&
    isNumberWithin(duration, ...compositionSeconds)
  );
}
