import { type Zippable, zipSync } from 'fflate';
import { withoutPictureNotes } from '#basics';
import { isCanvasEntryName } from '../container/canvasEntry';
import { isFigKiwi, readFigKiwiStream, writeFigKiwiContainer } from '../container/figKiwiStream';
import { imageFolder, unpackEntry } from '../container/openFigArchive';
import { readZipEntries } from '../container/readZipEntries';
import { hexToBytes } from './hexToBytes';
import { hashImageBytes } from './imageBytes';

/**
 * A .fig file as others may have it: its pictures don't tell where they were taken. The very same bytes where none of them does, and where it is damaged or
 * larger than the studio reads: nobody's work is lost for that.
 */
export function withPlainPictures(file: Uint8Array): Uint8Array {
  try {
    return isFigKiwi(file) ? file : rewritten(file);
  } catch (failure) {
    console.warn('The pictures of a design stay as they are:', failure);
    return file;
  }
}

function rewritten(file: Uint8Array): Uint8Array {
  const newHashes = new Map<string, string>();
  let isSame = true;
  const entries = Array.from(readZipEntries(file), (entry) => {
    const content = entry.isDeflated ? unpackEntry(entry) : entry.packed;
    const plain = entry.name.startsWith(imageFolder) ? withoutPictureNotes(content) : content;
    if (plain === content) return { ...entry, content };
    isSame = false;
    const hash = hashImageBytes(content);
    // A picture that has another name than its hash keeps that.
    if (entry.name !== imageFolder + hash) return { ...entry, content: plain };
    newHashes.set(hash, hashImageBytes(plain));
    return { ...entry, name: imageFolder + newHashes.get(hash), content: plain };
  });
  if (isSame) return file;
  const archive: Zippable = {};
  for (const { name, content } of entries)
    archive[name] = isCanvasEntryName(name) ? withHashes(content, newHashes) : content;
  // Documents and pictures are packed in themselves. Others would wait for seconds while a file is packed that somebody has made for that.
  return zipSync(archive, { level: 0, mtime });
}

/** Of every entry, so that the same file is always rewritten alike: what lists say of it is worked out apart from it. */
const mtime = new Date(1980, 0, 1);

/** The document with other hashes, each in its place. To read and write all its records would take many times as long. */
function withHashes(document: Uint8Array, newHashes: ReadonlyMap<string, string>): Uint8Array {
  const stream = readFigKiwiStream(document);
  if (!stream) return document;
  const { schemaDeflated, dataRaw: message, version } = stream;
  const renamed = Array.from(newHashes, (names) => names.map(hexToBytes));
  const byStart = new Map(renamed.map((hashes) => [startOf(hashes[0], 0), hashes]));
  for (let k = message.indexOf(hashLength) + 1; k > 0; k = message.indexOf(hashLength, k) + 1) {
    const [old, hash] = byStart.get(startOf(message, k)) ?? [];
    if (old?.every((byte, place) => message[k + place] === byte)) message.set(hash, k);
  }
  return writeFigKiwiContainer(schemaDeflated, message, version);
}

/** Bytes, of which this number stands before them. */
const hashLength = 20;

/** Enough of a hash that no two begin alike. */
function startOf(bytes: Uint8Array, k: number): number {
  let start = 0;
  for (let place = k; place < k + 6; place++) start = start * 256 + bytes[place];
  return start;
}
