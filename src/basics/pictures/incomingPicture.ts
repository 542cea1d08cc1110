import { type ImageHeader, readImageHeader } from './readImageHeader';
import { findPictureTurn } from './withoutPictureNotes';

/** What a picture may have on its way into a project or a design, which both make it smaller. Phones take photos of 50 megapixels. */
const limits = { fileBytes: 64 * 1024 * 1024, side: 8192, pixels: 51_000_000 };

export interface IncomingPicture extends ImageHeader {
  bytes: Uint8Array<ArrayBuffer>;
}

/** The file of a picture that somebody brings, and what its header says. Nothing is decoded yet. */
export async function readIncomingPicture(file: Blob): Promise<IncomingPicture> {
  const { fileBytes, side, pixels } = limits;
  if (!file.size || file.size > fileBytes) throw new Error('Выберите PNG, JPEG или WebP размером до 64 МБ.');
  const bytes = new Uint8Array(await file.arrayBuffer());
  const header = readImageHeader(bytes);
  const { width, height } = header;
  if (!width || !height || Math.max(width, height) > side || width * height > pixels)
    throw new Error('Исходное изображение слишком большое. Уменьшите его до 51 Мп и 8192 px по стороне.');
  return { ...header, bytes };
}

/**
 * Decodes it upright, about as large as `longestSide` asks for: all the pixels of a photo are more than a phone should hold for long. `width` and
 * `height` are those of the whole picture.
 */
export async function decodePicture({ bytes, mime, width, height }: IncomingPicture, longestSide: number) {
  const isOnSide = (findPictureTurn(bytes) ?? 1) >= firstOnSide;
  const scale = longestSide / Math.max(width, height);
  // With one side alone the browser keeps the proportions, whichever way it turns the picture.
  const smaller = { resizeWidth: Math.ceil((isOnSide ? height : width) * scale), resizeQuality: 'high' } as const;
  const picture = await createImageBitmap(new Blob([bytes], { type: mime }), scale < 1 ? smaller : {});
  const isTurned = picture.width > picture.height !== width > height;
  return { picture, ...(isTurned ? { width: height, height: width } : { width, height }) };
}

/** From this number on, what cameras note says that a side of the photo is up. */
const firstOnSide = 5;
