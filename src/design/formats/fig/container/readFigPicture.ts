import { parseFigKiwiChunks } from './figKiwiStream';
import { imageFolder, unpackEntry } from './openFigArchive';
import { readZipEntries } from './readZipEntries';

/** The picture that a checked .fig file has of itself, as a PNG. */
export function readFigPicture(bytes: Uint8Array): Uint8Array | undefined {
  if (parseFigKiwiChunks(bytes)) return;
  for (const entry of readZipEntries(bytes))
    if (entry.name === 'thumbnail.png' && entry.size > emptyPictureSize) return unpackEntry(entry);
  return;
}

/** Files that nobody drew a picture for have one of a single pixel. */
const emptyPictureSize = 100;

/** The pictures in a .fig file, each as it stands there, in order. A file that can't be read as an archive has none. */
export function readFigPictures(bytes: Uint8Array): Uint8Array[] {
  try {
    const entries = [...readZipEntries(bytes)].filter(({ name }) => name.startsWith(imageFolder));
    return entries.map(({ packed }) => packed).sort((a, b) => a.byteOffset - b.byteOffset);
  } catch {
    return [];
  }
}
