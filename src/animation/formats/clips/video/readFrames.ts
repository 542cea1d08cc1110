import { frameTimes } from '../../frames/frameCount';
import type { writePicture } from '../../pictures/worker/writePicture';
import type { ClipFrame } from '../ClipFrame';
import { type OpenVideo, unreadableVideo } from './OpenVideo';

/** The video's frames at another rate, small enough that many of them fit into a project. */
export async function* readFrames(
  video: OpenVideo,
  fps: number,
  write: typeof writePicture,
): AsyncGenerator<ClipFrame, void> {
  try {
    const { duration, width, height } = video;
    const pixels = width * height;
    if (!Number.isFinite(duration) || duration <= 0 || !pixels) throw new Error(unreadableVideo);
    if (pixels > mostPixels) throw new Error('Нужен короткий видеоклип до 4096 × 2160.');

    const scale = Math.min(1, longestSide / Math.max(width, height));
    const canvas = new OffscreenCanvas(Math.round(width * scale), Math.round(height * scale));
    const context = canvas.getContext('2d');
    if (!context) throw new Error('Обработка изображений недоступна.');
    // What files add to the last frame by rounding their times to milliseconds is no frame.
    const filmed = Math.max(duration - 0.002, duration / 2);
    const times = frameTimes({ duration: filmed, fps }).map((start) => insideFrame(start, duration));
    for await (const draw of video.framesAt(times)) {
      draw(context, canvas.width, canvas.height);
      const picture = canvas.transferToImageBitmap();
      const image = await write({ picture, type: 'image/jpeg', quality: 0.88 });
      if (image) yield { image, count: times.length };
    }
  } finally {
    video.close();
  }
}

const mostPixels = 4096 * 2160;
const longestSide = 640;

/** A little after the frame begins: files round the times of their frames. */
function insideFrame(start: number, duration: number): number {
  return start + Math.min(0.002, (duration - start) / 2);
}
