import { stickerLimits } from './stickerLimits';

/** What is wrong with a sticker whose animation has this text, however small the file is. */
export function unpackedFaults(text: string): { errors: string[]; warnings: string[] } {
  const unpacked = new Blob([text]).size;
  const megabytes = (unpacked / 1024 ** 2).toFixed(1);
  if (unpacked > stickerLimits.unpackedBytes)
    return {
      errors: [
        `Unpacked, the sticker takes ${megabytes} MB, and Telegram shows nothing above 2 MB. Reduce points, layers or keyframes.`,
      ],
      warnings: [],
    };
  if (unpacked > stickerLimits.unpackedBytes / 2)
    return {
      errors: [],
      warnings: [
        `Unpacked, the sticker takes ${megabytes} MB, and older Telegram apps show nothing above 1 MB. Reduce points, layers or keyframes.`,
      ],
    };
  return { errors: [], warnings: [] };
}
