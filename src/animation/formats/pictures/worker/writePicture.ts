/*
 * Draws a decoded picture onto an offscreen canvas, encodes it and returns it as a data address
 * with the size it was written in. A result over the byte limit leads to another try at a smaller
 * size.
 */
import type { EmbeddedImage } from '#animation/document';
import { checkCanvasReading, writeCanvas } from '#basics';
import type { PictureTask } from './PictureMessages';

/** The picture as a project can hold it, made smaller until it fits. */
export async function writePicture(request: PictureTask): Promise<EmbeddedImage | undefined> {
  // The whole size sets the proportions and the first scale; a bitmap decoded smaller is stretched
  // to it.
  const { picture, size: whole = picture, type, quality, longestSide = Infinity, mostBytes = Infinity } = request;
  checkCanvasReading('offscreen');
  const canvas = new OffscreenCanvas(1, 1);
  const context = canvas.getContext('2d');
  if (!context) throw new Error('Обработка изображений недоступна.');
  let scale = Math.min(1, longestSide / Math.max(whole.width, whole.height));
  // With a longest side of 800, a 1000 × 500 picture is tried at 800 × 400, then at 600 × 300; the
  // eighth and last try has about 13 % of the first one's sides.
  for (let attempt = 0; attempt < 8; attempt++, scale *= 0.75) {
    const size = { width: sideOf(whole.width * scale), height: sideOf(whole.height * scale) };
    Object.assign(canvas, size);
    context.imageSmoothingQuality = 'high'; // a new size has taken it back
    context.drawImage(picture, 0, 0, size.width, size.height);
    const blob = await writeCanvas(canvas, type, quality).catch(() => {
      throw new Error('Не удалось подготовить изображение.');
    });
    if (blob.size <= mostBytes) return { source: await urlOf(blob), ...size };
  }
  return undefined;
}

function sideOf(length: number): number {
  return Math.max(1, Math.round(length));
}

/** The content of a file as an address. */
function urlOf(blob: Blob): Promise<string> {
  return new Promise((resolve, reject) => {
    const reader = new FileReader();
    reader.onload = () => resolve(String(reader.result));
    reader.onerror = () => reject(reader.error);
    reader.readAsDataURL(blob);
  });
}
