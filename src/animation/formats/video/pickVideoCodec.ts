import { canEncodeVideo, Quality } from 'mediabunny';
import type { AnimationProject } from '#animation/document';
import { clamp } from '#basics';

export type VideoFormat = 'mp4' | 'webm';
export type VideoCodec = 'avc' | 'vp9' | 'vp8';

/** The first codec of the format that this device can encode the project with. */
export async function pickVideoCodec(project: AnimationProject, format: VideoFormat): Promise<VideoCodec | undefined> {
  if (!isSecureContext || !('VideoEncoder' in globalThis) || !('VideoFrame' in globalThis)) return undefined;
  const quality = new Quality({ bitrate: videoBitrate(project) });
  for (const codec of codecs[format])
    if (await canEncodeVideo(codec, { ...videoSize(project, codec), quality, frameRate: project.fps })) return codec;
  return undefined;
}

const codecs: Record<VideoFormat, VideoCodec[]> = { mp4: ['avc'], webm: ['vp9', 'vp8'] };

/** Bits per second. */
export function videoBitrate({ width, height, fps }: Pick<AnimationProject, 'width' | 'height' | 'fps'>): number {
  return clamp(Math.round(width * height * fps * 0.16), 500_000, 12_000_000);
}

/** H.264 has only even sides, so an odd one grows by a pixel. */
export function videoSize({ width, height }: AnimationProject, codec: VideoCodec): { width: number; height: number } {
  const step = codec === 'avc' ? 2 : 1;
  return { width: Math.ceil(width / step) * step, height: Math.ceil(height / step) * step };
}
