import { type EmbeddedImage, readImageHeader, validateEmbeddedImage } from '#animation/document';
import { betweenFrames } from './betweenFrames';
import { pictureUrl } from './pictureUrl';

/** The picture as a project can hold it: drawn anew, and smaller where it is too big. */
export async function embedPicture(file: Blob): Promise<EmbeddedImage> {
  if (!file.size || file.size > mostFileBytes) throw new Error('Выберите PNG, JPEG или WebP размером до 20 МБ.');
  const bytes = new Uint8Array(await file.arrayBuffer());
  const { mime, width, height } = readImageHeader(bytes);
  if (!width || !height || Math.max(width, height) > longestFileSide || width * height > mostPixels)
    throw new Error('Исходное изображение слишком большое. Уменьшите его до 24 Мп и 8192 px по стороне.');
  const picture = await createImageBitmap(new Blob([bytes], { type: mime })).catch(() => {
    throw new Error('Изображение повреждено или не поддерживается.');
  });
  try {
    return await encode(picture, mime);
  } finally {
    picture.close();
  }
}

const mostFileBytes = 20 * 1024 * 1024;
const longestFileSide = 8192;
const mostPixels = 24_000_000;

const mostBytes = 2 * 1024 * 1024;
const longestSide = 2048;

async function encode(picture: ImageBitmap, type: string): Promise<EmbeddedImage> {
  const canvas = new OffscreenCanvas(1, 1);
  const context = canvas.getContext('2d');
  if (!context) throw new Error('Обработка изображений недоступна.');
  let scale = Math.min(1, longestSide / Math.max(picture.width, picture.height));
  for (let attempt = 0; attempt < 8; attempt++, scale *= 0.75) {
    const size = { width: sideOf(picture.width * scale), height: sideOf(picture.height * scale) };
    Object.assign(canvas, size);
    context.imageSmoothingQuality = 'high'; // a new size has taken it back
    context.drawImage(picture, 0, 0, size.width, size.height);
    const blob = await betweenFrames(() => canvas.convertToBlob({ type, quality: 0.9 }));
    if (blob.size > mostBytes) continue;
    // A browser that can't write the type answers with a PNG.
    const image = { source: await pictureUrl(blob), ...size };
    validateEmbeddedImage(image);
    return image;
  }
  throw new Error('Не удалось уменьшить изображение до 2 МБ.');
}

function sideOf(length: number): number {
  return Math.max(1, Math.round(length));
}
