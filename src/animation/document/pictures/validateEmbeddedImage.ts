/*
 * Checks the fields of a picture's record first, then compares its size with the decoded picture,
 * and remembers the records that passed.
 */
import { hasOnlyFields, invalidPicture, isIntegerWithin, isRecord } from '#basics';
import type { EmbeddedImage } from '../project/AnimationProject';
import { longestPictureSide, readPictureUrl } from './readPictureUrl';

/** Checks a picture's record against the picture itself and returns how many bytes that has. */
export function validateEmbeddedImage(image: unknown): number {
  if (!isImageRecord(image)) throw new Error(invalidPicture);
  const { source, width, height } = image;
  const passed = passedImages.get(image);
  // A record can be changed in place after it passed, so being the same object isn't enough.
  // Refused records aren't remembered and are read again.
  if (passed?.source === source && passed.width === width && passed.height === height) return passed.byteLength;
  const picture = readPictureUrl(source);
  if (picture.width !== width || picture.height !== height) throw new Error(invalidPicture);
  passedImages.set(image, { ...picture, source });
  return picture.byteLength;
}

function isImageRecord(value: unknown): value is EmbeddedImage {
  return (
    isRecord(value) &&
    hasOnlyFields(value, imageFields) &&
    typeof value.source === 'string' &&
    isIntegerWithin(value.width, 1, longestPictureSide) &&
    isIntegerWithin(value.height, 1, longestPictureSide)
  );
}

const imageFields = new Set(['source', 'width', 'height']);

/**
 * Keyed by the object itself: an equal copy is decoded anew, and an entry doesn't keep its record
 * in memory.
 */
const passedImages = new WeakMap<EmbeddedImage, EmbeddedImage & { byteLength: number }>();
