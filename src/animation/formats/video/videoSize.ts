import type { AnimationProject } from '#animation/document';

export type VideoCodec = 'avc' | 'vp9' | 'vp8';

/** H.264 has only even sides, so an odd one grows by a pixel. */
export function videoSize({ width, height }: AnimationProject, codec: VideoCodec): { width: number; height: number } {
  const step = codec === 'avc' ? 2 : 1;
  return { width: Math.ceil(width / step) * step, height: Math.ceil(height / step) * step };
}
