import { type AnimationProject, effectExportSupportNote, listAllLayers } from '#animation/document';
import { stickerLimits } from '../stickers/stickerLimits';
import type { ExportFormat } from './exportFormats';

/** The format that is chosen at first: a sticker, or a video for what no sticker can be. */
export function startFormat(project: AnimationProject): ExportFormat {
  const { width, height, fps, duration } = project;
  const hasFrame =
    width === stickerLimits.side &&
    height === stickerLimits.side &&
    fps === stickerLimits.fps &&
    duration <= stickerLimits.duration;
  const hasPictures = listAllLayers(project).some(({ image, svg }) => image ?? svg);
  return hasFrame && !hasPictures && !effectExportSupportNote(project).length ? 'tgs' : 'mp4';
}
