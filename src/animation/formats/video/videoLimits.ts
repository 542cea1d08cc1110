import { type CompositionFrame, longestDuration } from '#animation/document';

/** No GIF and no video made on the device grows beyond it: 64 MB. */
export const maxExportBytes = 64 * 1024 * 1024;

const maxSide = 4096;
const maxPixels = 4096 * 2160;

/** Why the device can't make a GIF or a video of the project; nothing when it can. */
export function checkLocalVideoLimits({ width, height, fps, duration }: CompositionFrame): string | undefined {
  const isSide = (side: number) => Number.isInteger(side) && side >= 1 && side <= maxSide;
  if (!isSide(width) || !isSide(height) || width * height > maxPixels)
    return 'Для локального видео выберите размер до 4096 × 2160 пикселей.';
  if (!(duration > 0 && duration <= longestDuration && fps >= 1 && fps <= 60))
    return 'Для локального видео нужны 1–60 FPS и длительность до 180 секунд.';
  return undefined;
}
