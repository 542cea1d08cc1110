import { type ImageHeader, readImageHeader } from '#basics';
import { designLimits, type Size } from '#design/scene';

/** The format and size of a picture, which can be added to a design. */
export function validateImageSize(bytes: Uint8Array): ImageHeader {
  const header = readImageHeader(bytes);
  checkSize(header);
  return header;
}

/** The pixels of all pictures of a design, to which others may be added. Those that nothing can show have none. */
export function validateImageBudget(images: Iterable<Uint8Array>, added: Iterable<Uint8Array> = []): number {
  const sizes = [...[...images].flatMap((bytes) => findPictureSize(bytes) ?? []), ...[...added].map(validateImageSize)];
  let area = 0;
  for (const size of sizes) {
    checkSize(size);
    area += size.width * size.height;
  }
  if (area > designLimits.allPicturePixels)
    throw new Error('Изображения в дизайне превышают суммарный лимит 32 Мп. Уменьшите их или разделите документ.', {
      cause: `вместе: ${Math.ceil(area / 1e6)} Мп`,
    });
  return area;
}

/** The pixels of a picture that designs can show. Files of other programs bring further formats, which are only kept. */
export function findPictureSize(bytes: Uint8Array): Size | undefined {
  return findHeader(bytes) ?? gifSize(bytes);
}

/** Whether a picture shows as it does elsewhere. Others don't, or don't move, and go back into the file as they came. */
export function isFullyShown(bytes: Uint8Array): boolean {
  return findHeader(bytes) !== undefined;
}

function findHeader(bytes: Uint8Array): ImageHeader | undefined {
  try {
    return readImageHeader(bytes);
  } catch {
    return undefined;
  }
}

/** The size of a GIF's first picture. */
function gifSize(bytes: Uint8Array): Size | undefined {
  if (bytes.length < 10 || !/^GIF8[79]a/.test(String.fromCharCode(...bytes.subarray(0, 6)))) return undefined;
  return { width: bytes[6] | (bytes[7] << 8), height: bytes[8] | (bytes[9] << 8) };
}

function checkSize(size: Size): void {
  if (!isPictureSize(size))
    throw new Error('Уменьшите изображение до 16 Мп и 8192 px по стороне. Размеры должны быть больше нуля.');
}

/** Whether a picture of this size can lie in a design. */
export function isPictureSize({ width, height }: Size): boolean {
  const { pictureSide, picturePixels } = designLimits;
  const isWithinLimits = width <= pictureSide && height <= pictureSide && width * height <= picturePixels;
  return width > 0 && height > 0 && (isWithinLimits || Math.max(width, height) <= shrunkPictureSide);
}

/** What design programs shrink large photos to. The area of a square one lies a little above the limit. */
export const shrunkPictureSide = 4096;
