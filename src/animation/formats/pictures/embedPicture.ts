/*
 * Reads a picked file, decodes it within the longest side allowed, and has a worker write it again
 * in its incoming type under the byte limit. The result is validated before it is returned.
 */
import { type EmbeddedImage, largestPicture, longestPictureSide, validateEmbeddedImage } from '#animation/document';
import { decodePicture, readIncomingPicture } from '#basics';
import { askPictureWorker } from './worker/askPictureWorker';

/** The picture as a project can hold it: drawn anew, and smaller where it is too big. */
export async function embedPicture(file: Blob, mostBytes = largestPicture): Promise<EmbeddedImage> {
  const incoming = await readIncomingPicture(file);
  // Whatever goes wrong in decoding, the user gets this one message.
  const { picture, ...size } = await decodePicture(incoming, longestPictureSide).catch(() => {
    throw new Error('Изображение повреждено или не поддерживается.');
  });
  const limits = { longestSide: longestPictureSide, mostBytes };
  const image = await askPictureWorker({ picture, size, type: incoming.mime, quality: 0.9, ...limits });
  if (!image) throw new Error('Не удалось уменьшить изображение до 2 МБ.');
  validateEmbeddedImage(image);
  return image;
}
