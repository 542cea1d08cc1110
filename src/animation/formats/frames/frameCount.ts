import type { CompositionFrame } from '#animation/document';

/** How many frames an exported animation has. What arithmetic added to a whole number of frames makes no further one. */
export function frameCount({ duration, fps }: Pick<CompositionFrame, 'duration' | 'fps'>): number {
  return Math.ceil(duration * fps - 1e-7);
}

/** When the frames of an exported animation begin, in seconds. */
export function frameTimes(frame: Pick<CompositionFrame, 'duration' | 'fps'>): number[] {
  return Array.from({ length: frameCount(frame) }, (_, index) => index / frame.fps);
}
