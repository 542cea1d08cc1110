import { joinBytes } from '../bytes/joinBytes';
import { pngChunk } from './pngNotes';

/**
 * A PNG, JPEG or WebP without what cameras and programs have noted in it, such as where it was taken; the very same bytes where nothing is. Its pixels
 * aren't touched, and its colours and which side is up stay. Other files stay as they are.
 */
export function withoutPictureNotes(picture: Uint8Array): Uint8Array {
  const start = textAt(picture, 0, 12);
  const keptParts = formats.find(([opening]) => opening.test(start))?.[1];
  if (!keptParts) return picture;
  const parts = keptParts(picture, new DataView(picture.buffer, picture.byteOffset, picture.byteLength));
  return lengthOf(parts) < picture.length ? joinBytes(parts) : picture;
}

type Parts = readonly Uint8Array[];

/** What lies behind the end of a picture goes as well: phones put short films there, and further pictures. */
const formats: [opening: RegExp, keptParts: (picture: Uint8Array, data: DataView) => Parts][] = [
  [/^\xff\xd8/, partsOfJpeg],
  [/^\x89PNG/, partsOfPng],
  [/^RIFF.{4}WEBP/s, partsOfWebp],
];

function partsOfJpeg(jpeg: Uint8Array, data: DataView): Parts {
  const parts = [jpeg.subarray(0, 2)];
  for (let position = 2; position < jpeg.length; ) {
    const start = nextMarker(jpeg, position);
    parts.push(jpeg.subarray(position, start));
    const marker = jpeg[start + 1];
    const isEnd = marker === endOfImage || start + 4 > jpeg.length;
    position = start + 2 + (isEnd ? 0 : data.getUint16(start + 2));
    const segment = jpeg.subarray(start, position);
    const name = textAt(segment, 4, 12);
    const turn = name.startsWith('Exif\0\0') && turnAlone(segment.subarray(10));
    if (!isNote(marker, name)) parts.push(segment);
    else if (turn) parts.push(Uint8Array.of(0xff, 0xe1, 0, turn.length + 8), letters('Exif\0\0'), turn);
    if (isEnd) break;
  }
  return parts;
}

const endOfImage = 0xd9;

/** Where the next segment begins. Among the pixels such a byte has a zero behind it, or the number of a part of them. */
function nextMarker(jpeg: Uint8Array, from: number): number {
  let start = jpeg.indexOf(0xff, from);
  while (start >= 0 && isAmongPixels(jpeg[start + 1])) start = jpeg.indexOf(0xff, start + 1);
  return start < 0 ? jpeg.length : start;
}

const isAmongPixels = (marker: number) => marker < 2 || marker === 0xff || (marker >= 0xd0 && marker <= 0xd7);

/** Whether a program has added this, and it says nothing about colours. */
function isNote(marker: number, name: string): boolean {
  const isAdded = (marker >= 0xe0 && marker <= 0xef) || marker === 0xfe;
  return isAdded && !colorSegments.get(marker)?.test(name);
}

const colorSegments = new Map([
  [0xe0, /^JFIF\0/],
  [0xe2, /^ICC_PROFILE\0/],
  [0xee, /^Adobe/],
]);

function partsOfPng(png: Uint8Array, data: DataView): Parts {
  const parts = [png.subarray(0, 8)];
  for (let position = 8; position + 12 <= png.length; ) {
    const start = position;
    position += 12 + data.getUint32(start);
    const name = textAt(png, start + 4, 4);
    const turn = name === 'eXIf' && turnAlone(png.subarray(start + 8, position - 4));
    // Without those in capitals there is no picture.
    if (/^[A-Z]/.test(name) || looksOfPng.has(name)) parts.push(png.subarray(start, position));
    else if (turn)
      parts.push(pngChunk(name, turn.length, (chunk) => turn.forEach((byte, k) => void chunk.setUint8(k, byte))));
    if (name === 'IEND') break;
  }
  return parts;
}

/** Chunks that say how its pixels look, how large they are and how they move. */
const looksOfPng: ReadonlySet<string> = new Set(
  'tRNS cHRM gAMA iCCP sBIT sRGB cICP mDCV cLLI bKGD hIST pHYs oFFs sPLT acTL fcTL fdAT'.split(' '),
);

function partsOfWebp(webp: Uint8Array, data: DataView): Parts {
  const parts: Uint8Array[] = [];
  let hasTurn = false;
  for (let position = 12; position + 8 <= webp.length; ) {
    const start = position;
    const end = start + 8 + data.getUint32(start + 4, true);
    position = end + (end % 2);
    const name = textAt(webp, start, 4);
    const turn = name === 'EXIF' && turnAlone(webp.subarray(start + 8, end));
    if (looksOfWebp.has(name)) parts.push(webp.slice(start, position));
    else if (turn) parts.push(letters(name), littleEndian(turn.length), turn);
    hasTurn ||= Boolean(turn);
  }
  // The first chunk tells which notes follow.
  const [first] = parts;
  if (first && textAt(first, 0, 4) === 'VP8X') first[8] = (first[8] & ~(hasExif | hasXmp)) | (hasTurn ? hasExif : 0);
  return [letters('RIFF'), littleEndian(lengthOf(parts) + 4), letters('WEBP'), ...parts];
}

const looksOfWebp: ReadonlySet<string> = new Set(['VP8X', 'VP8 ', 'VP8L', 'ALPH', 'ICCP', 'ANIM', 'ANMF']);

const [hasExif, hasXmp] = [8, 4];

/** Of what a camera has noted, only which side is up, where that isn't the usual one. */
function turnAlone(exif: Uint8Array): Uint8Array | undefined {
  const start = textAt(exif, 0, 6) === 'Exif\0\0' ? 6 : 0;
  const turn = findTurn(new DataView(exif.buffer, exif.byteOffset + start, exif.byteLength - start));
  if (turn === undefined || turn < 2 || turn > 8) return undefined;
  return Uint8Array.of(0x4d, 0x4d, 0, 42, 0, 0, 0, 8, 0, 1, 1, 0x12, 0, 3, 0, 0, 0, 1, 0, turn, 0, 0, 0, 0, 0, 0);
}

/** From 1, the usual one, to 8. */
function findTurn(exif: DataView): number | undefined {
  if (exif.byteLength < shortestExif) return undefined;
  const isLittleEndian = exif.getUint8(0) === 0x49;
  const list = exif.getUint32(4, isLittleEndian);
  if (list + 2 > exif.byteLength) return undefined;
  const end = Math.min(exif.byteLength, list + 2 + 12 * exif.getUint16(list, isLittleEndian));
  for (let entry = list + 2; entry + 12 <= end; entry += 12)
    if (exif.getUint16(entry, isLittleEndian) === 0x112) return exif.getUint16(entry + 8, isLittleEndian);
  return undefined;
}

/** As long as one that says nothing else, so that this is never replaced by something longer. */
const shortestExif = 26;

const lengthOf = (parts: Parts) => parts.reduce((sum, { length }) => sum + length, 0);

const letters = (text: string) => Uint8Array.from(text, (letter) => letter.charCodeAt(0));

const littleEndian = (value: number) => new Uint8Array(Uint32Array.of(value).buffer);

const textAt = (bytes: Uint8Array, start: number, length: number) =>
  String.fromCharCode(...bytes.subarray(start, start + length));
