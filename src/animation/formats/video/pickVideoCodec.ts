/*
 * Goes through the codecs of a format in order and asks the browser whether it can encode the
 * project's size and frame rate at a bitrate worked out from its pixels per second.
 */
import { canEncodeVideo, Quality } from 'mediabunny';
import type { AnimationProject } from '#animation/document';
import { clamp } from '#basics';
import { type VideoCodec, videoSize } from './videoSize';

export type VideoFormat = 'mp4' | 'webm';

/** The first codec of the format that this device can encode the project with. */
export async function pickVideoCodec(project: AnimationProject, format: VideoFormat): Promise<VideoCodec | undefined> {
  if (!isSecureContext || !('VideoEncoder' in globalThis) || !('VideoFrame' in globalThis)) return undefined;
  const quality = new Quality({ bitrate: videoBitrate(project) });
  for (const codec of codecs[format])
    if (await canEncodeVideo(codec, { ...videoSize(project, codec), quality, frameRate: project.fps })) return codec;
  return undefined;
}

/**
 * VP8 is asked for only after VP9 has been refused.
 */
const codecs: Record<VideoFormat, VideoCodec[]> = { mp4: ['avc'], webm: ['vp9', 'vp8'] };

/** Bits per second. */
export function videoBitrate({ width, height, fps }: Pick<AnimationProject, 'width' | 'height' | 'fps'>): number {
  // 1920 × 1080 at 30 FPS gives 9,953,280; at 60 FPS the product passes the upper bound and
  // becomes 12,000,000.
  return clamp(Math.round(width * height * fps * 0.16), 500_000, 12_000_000);
}
