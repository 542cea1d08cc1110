import { decodeBase64 } from '#basics';
import { hashImageBytes } from '../images/imageBytes';
import type { FigImageEntry, FigPackage } from './compressFigDataSync';
import { imageFolder } from './openFigArchive';

/** What a .fig file has beside its document. Without a rendered thumbnail it gets a picture of one pixel. */
export function buildFigArchiveExtras(
  images: ReadonlyMap<string, Uint8Array>,
  imageHashes: ReadonlyMap<string, string>,
  thumbnailPNG: Uint8Array = emptyThumbnail(),
): Pick<FigPackage, 'thumbnailPNG' | 'metaJSON' | 'images'> {
  const metaJSON = JSON.stringify({ version: 1, app: 'Quirefield', createdAt: new Date().toISOString() });
  return { thumbnailPNG, metaJSON, images: imageArchiveEntries(images, imageHashes) };
}

/** All pictures of a design under the hash of their bytes, which `imageHashes` has for those that were read under another name. */
function imageArchiveEntries(
  images: ReadonlyMap<string, Uint8Array>,
  imageHashes: ReadonlyMap<string, string>,
): FigImageEntry[] {
  const entries = new Map<string, FigImageEntry>();
  for (const [key, data] of images) {
    const name = imageFolder + (imageHashes.get(key) ?? hashImageBytes(data));
    entries.set(name, { name, data });
  }
  return [...entries.values()];
}

/** The page that shows what a file is about: one called "Cover", or one with that word in its name. */
export function findFigThumbnailPageId(pages: readonly { id: string; name: string }[]): string | undefined {
  const named = pages.find(({ name }) => name.trim().toLowerCase() === 'cover');
  return (named ?? pages.find(({ name }) => name.toLowerCase().includes('cover')))?.id;
}

function emptyThumbnail(): Uint8Array {
  const packed = 'iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mP4/5+hHgAHfQJ+/bzs7gAAAABJRU5ErkJggg==';
  return decodeBase64(packed);
}
