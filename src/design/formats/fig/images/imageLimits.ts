import { type ImageHeader, readImageHeader } from '#basics';

/** The format and size of a picture, which a design can hold. */
export function validateImageSize(bytes: Uint8Array): ImageHeader {
  const header = readImageHeader(bytes);
  const { width, height } = header;
  const isSquareEnough = width <= alwaysAllowedSide && height <= alwaysAllowedSide;
  const isWithinLimits =
    isSquareEnough || (width <= largestSide && height <= largestSide && width * height <= largestArea);
  if (isWithinLimits && width > 0 && height > 0) return header;
  throw new Error('Уменьшите изображение до 16 Мп и 8192 px по стороне. Размеры должны быть больше нуля.');
}

/** The pixels of all pictures of a design, to which others may be added. */
export function validateImageBudget(images: Iterable<Uint8Array>, added: Iterable<Uint8Array> = []): number {
  let area = 0;
  for (const bytes of [...images, ...added]) {
    const { width, height } = validateImageSize(bytes);
    area += width * height;
    if (area > largestTotalArea)
      throw new Error('Изображения в дизайне превышают суммарный лимит 32 Мп. Уменьшите их или разделите документ.');
  }
  return area;
}

const largestSide = 8192;
const largestArea = 16_000_000;
const largestTotalArea = 32_000_000;
/** The size that design programs shrink large photos to. Its area lies a little above the limit. */
const alwaysAllowedSide = 4096;
