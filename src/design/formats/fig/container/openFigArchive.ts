import type { KeptFields } from '../../kiwi/compileKiwiSchema';
import { pickCanvasEntry } from './canvasEntry';
import { decodeFigDocument, type FigDocument } from './decodeFigDocument';
import { parseFigKiwiChunks } from './figKiwiStream';
import { inflateBounded } from './inflateBounded';
import { readZipEntries, type ZipEntry } from './readZipEntries';

export interface OpenedFigArchive extends FigDocument {
  /** By hash, in the order of the archive. Documents without an archive have theirs among the blobs. */
  images: [hash: string, bytes: Uint8Array][];
  thumbnailPNG: Uint8Array | null;
  metaJSON: string | null;
}

/**
 * Reads a .fig file that `checkFigFile` has let pass, with the message that it gave: an archive or, from old times, the document alone.
 * Nothing of the result shares its bytes with the file but the records that are read later.
 */
export function openFigArchive(bytes: Uint8Array, keepFields?: KeptFields, unpacked?: Uint8Array): OpenedFigArchive {
  const chunks = parseFigKiwiChunks(bytes);
  if (chunks) {
    const thumbnailPNG = chunks.slice(2).find(isPng)?.slice() ?? null;
    return { ...decodeFigDocument(bytes, keepFields, unpacked), images: [], thumbnailPNG, metaJSON: null };
  }
  const entries = [...readZipEntries(bytes)];
  const canvas = pickCanvasEntry(entries);
  if (!canvas) {
    const names = entries.map(({ name }) => name).join(', ');
    throw new Error(`No canvas data found in .fig file. Entries: ${names}`);
  }
  const document = decodeFigDocument(canvas.isDeflated ? unpackEntry(canvas) : canvas.packed, keepFields, unpacked);
  const images = entries.filter(({ name }) => name.startsWith(imageFolder) && name !== imageFolder);
  const thumbnail = entries.find(({ name }) => name === 'thumbnail.png');
  const meta = entries.find(({ name }) => name === 'meta.json');
  return {
    ...document,
    images: images.map((entry) => [entry.name.slice(imageFolder.length), unpackEntry(entry)]),
    thumbnailPNG: thumbnail ? unpackEntry(thumbnail) : null,
    metaJSON: meta ? new TextDecoder().decode(unpackEntry(meta)) : null,
  };
}

export const imageFolder = 'images/';

/** Its content in bytes of its own, which another thread can take over. */
export function unpackEntry({ isDeflated, size, packed }: ZipEntry): Uint8Array {
  return isDeflated ? inflateBounded(packed, size) : packed.slice();
}

function isPng(bytes: Uint8Array): boolean {
  return String.fromCharCode(...bytes.subarray(0, 8)) === '\x89PNG\r\n\x1a\n';
}
