import { type EmbeddedImage, largestPicture, longestPictureSide, validateEmbeddedImage } from '#animation/document';
import { readImageHeader } from '#basics';
import { askPictureWorker } from './worker/askPictureWorker';

/** The picture as a project can hold it: drawn anew, and smaller where it is too big. */
export async function embedPicture(file: Blob, mostBytes = largestPicture): Promise<EmbeddedImage> {
  if (!file.size || file.size > mostFileBytes) throw new Error('Выберите PNG, JPEG или WebP размером до 20 МБ.');
  const bytes = new Uint8Array(await file.arrayBuffer());
  const { mime, width, height } = readImageHeader(bytes);
  if (!width || !height || Math.max(width, height) > longestFileSide || width * height > mostPixels)
    throw new Error('Исходное изображение слишком большое. Уменьшите его до 24 Мп и 8192 px по стороне.');
  const picture = await createImageBitmap(new Blob([bytes], { type: mime })).catch(() => {
    throw new Error('Изображение повреждено или не поддерживается.');
  });
  const limits = { longestSide: longestPictureSide, mostBytes };
  const image = await askPictureWorker({ picture, type: mime, quality: 0.9, ...limits });
  if (!image) throw new Error('Не удалось уменьшить изображение до 2 МБ.');
  validateEmbeddedImage(image);
  return image;
}

const mostFileBytes = 20 * 1024 * 1024;
const longestFileSide = 8192;
const mostPixels = 24_000_000;
