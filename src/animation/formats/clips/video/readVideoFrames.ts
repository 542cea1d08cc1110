import { frameTimes } from '../../frames/frameCount';
import { betweenFrames } from '../../pictures/betweenFrames';
import { pictureUrl } from '../../pictures/pictureUrl';
import type { ClipFrame } from '../ClipFrame';
import { openWithPlayer } from './openWithPlayer';

/** The video's frames at another rate, small enough that many of them fit into a project. */
export async function* readVideoFrames(file: File, fps: number, signal: AbortSignal): AsyncGenerator<ClipFrame> {
  if (file.size > mostBytes) throw new Error('Выберите видео до 100 МБ.');
  const { openWithDecoder } = await import('./openWithDecoder');
  const video = (await openWithDecoder(file)) ?? (await openWithPlayer(file, signal));
  try {
    const { duration, width, height } = video;
    const pixels = width * height;
    if (!Number.isFinite(duration) || duration <= 0 || !pixels || pixels > mostPixels)
      throw new Error('Нужен короткий видеоклип до 4096 × 2160.');

    const scale = Math.min(1, longestSide / Math.max(width, height));
    const size = { width: Math.round(width * scale), height: Math.round(height * scale) };
    const canvas = new OffscreenCanvas(size.width, size.height);
    const context = canvas.getContext('2d');
    if (!context) throw new Error('Обработка изображений недоступна.');
    const times = frameTimes({ duration, fps }).map((start) => insideFrame(start, duration));
    for await (const draw of video.framesAt(times)) {
      draw(context, size.width, size.height);
      const picture = await betweenFrames(() => canvas.convertToBlob({ type: 'image/jpeg', quality: 0.88 }));
      yield { image: { source: await pictureUrl(picture), ...size }, count: times.length };
    }
  } finally {
    video.close();
  }
}

const mostBytes = 100 * 1024 * 1024;
const mostPixels = 4096 * 2160;
const longestSide = 640;

/** A little after the frame begins: files round the times of their frames. */
function insideFrame(start: number, duration: number): number {
  return start + Math.min(0.002, (duration - start) / 2);
}
