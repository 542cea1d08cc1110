import { decodeBase64, findImageHeader, type ImageHeader, invalidPicture, readImageHeader } from '#basics';

/** Pixels. */
export const longestPictureSide = 2048;

/** Bytes. */
export const largestPicture = 2 * 1024 * 1024;

/** What the Base64 data URL of a picture holds; refuses one that is too big, damaged or of another type than it says. */
export function readPictureUrl(url: string): ImageHeader & { byteLength: number } {
  if (url.length > longestUrl) throw new Error('Изображение превышает 2 МБ. Импортируйте уменьшенный файл.');
  const [, mime, base64] = /^data:(image\/(?:png|jpeg|webp));base64,([A-Za-z\d+/]+={0,2})$/.exec(url) ?? [];
  if (!base64 || base64.length % 4) throw new Error(invalidPicture);
  const byteLength = (base64.length / 4) * 3 - (base64.endsWith('==') ? 2 : Number(base64.endsWith('=')));
  if (byteLength > largestPicture) throw new Error('Изображение превышает 2 МБ.');
  const header = findImageHeader(decodeBase64(base64.slice(0, headerLength))) ?? readImageHeader(decodeBase64(base64));
  const { width, height } = header;
  if (header.mime !== mime || !width || !height || Math.max(width, height) > longestPictureSide)
    throw new Error(invalidPicture);
  return { ...header, byteLength };
}

/** Most pictures tell their size within so many characters; only the others are decoded whole. */
const headerLength = 2 ** 14;
const longestUrl = Math.ceil(largestPicture / 3) * 4 + 32;
