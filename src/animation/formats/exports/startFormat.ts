import type { AnimationProject } from '#animation/document';
import { stickerLimits } from '../stickers/stickerLimits';
import type { ExportFormat } from './exportFormats';

/** The format that is chosen at first. Who drew in a sticker's frame wants a sticker, and hears what it still lacks. */
export function startFormat({ width, height, fps, duration }: AnimationProject): ExportFormat {
  const isSticker =
    width === stickerLimits.side &&
    height === stickerLimits.side &&
    fps === stickerLimits.fps &&
    duration <= stickerLimits.duration;
  return isSticker ? 'tgs' : 'mp4';
}
