/*
 * Shrinks an encoded image to a WebP copy within the given length, and returns it with the
 * source's own width and height.
 */
import { checkCanvasReading, writeCanvas } from '#basics';
import type { PreviewMaker } from '../paints/ImagePreviews';

/** The browser decodes images beside the page's own work. */
export const makeImagePreview: PreviewMaker = async (bytes, longestSide) => {
  checkCanvasReading('offscreen');
  const picture = await createImageBitmap(new Blob([bytes.slice()]));
  try {
    const { width, height } = picture;
    // Small pictures are never enlarged. Very thin ones keep one pixel: 1000 by 2 at 100 gives
    // 0.2, which would round to 0.
    const scale = Math.min(1, longestSide / Math.max(width, height));
    const canvas = new OffscreenCanvas(Math.max(1, Math.round(width * scale)), Math.max(1, Math.round(height * scale)));
    const context = canvas.getContext('2d');
    if (!context) throw new Error('Image preview canvas unavailable');
    context.imageSmoothingQuality = 'high';
    context.drawImage(picture, 0, 0, canvas.width, canvas.height);
    const file = await writeCanvas(canvas, 'image/webp', 0.9);
    return { width, height, bytes: new Uint8Array(await file.arrayBuffer()) };
  } finally {
    picture.close();
  }
};
