import { parseFigKiwiChunks } from './figKiwiStream';
import { unpackEntry } from './openFigArchive';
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
