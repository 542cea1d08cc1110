import { crc32 } from '../bytes/crc32';
import { joinBytes } from '../bytes/joinBytes';
import { pngChunk } from './pngNotes';

/**
 * A PNG, JPEG or WebP without what cameras and programs have noted in it, such as where it was taken; the very same bytes where nothing is. Its pixels
 * aren't touched, and its colours and which side is up stay. Other files stay as they are.
 */
export function withoutPictureNotes(picture: Uint8Array): Uint8Array {
  const format = formatOf(picture);
  if (!format) return picture;
  const plain = new Uint8Array(picture);
  let [length, end, hasTurn] = [0, 0, false];
  /** What a part says of its length may lead beyond the picture. */
  const keepUntil = (position: number) => {
    const stop = Math.min(position, picture.length);
    plain.copyWithin(length, end, stop);
    length += Math.max(0, stop - end);
    end = position;
  };
  for (const note of format.findNotes(picture, dataOf(picture))) {
    keepUntil(note.start);
    const { instead = nothing } = note;
    // A part that is shorter says nothing else, and the new one would lie over what follows.
    if (instead.length > note.end - note.start) continue;
    plain.set(instead, length);
    length += instead.length;
    end = note.end;
    hasTurn ||= instead.length > 0;
  }
  keepUntil(picture.length);
  if (length >= picture.length) return picture;
  const result = plain.slice(0, length);
  format.finish?.(result, picture.length - length, hasTurn);
  return result;
}

const nothing = new Uint8Array();

/** Which side is up, from 2 to 8, where a camera has noted that and it isn't the usual one. */
export function findPictureTurn(picture: Uint8Array): number | undefined {
  for (const { turn } of formatOf(picture)?.findNotes(picture, dataOf(picture)) ?? []) if (turn) return turn;
  return undefined;
}

function formatOf(picture: Uint8Array): Format | undefined {
  const start = String.fromCharCode(...picture.subarray(0, 12));
  return formats.find(({ opening }) => opening.test(start));
}

function dataOf({ buffer, byteOffset, byteLength }: Uint8Array): DataView {
  return new DataView(buffer, byteOffset, byteLength);
}

/** A part of a picture that goes, and what of it stays, such as which side is up. */
interface Note {
  start: number;
  end: number;
  instead?: Uint8Array | undefined;
  /** Which side is up, where that stays. */
  turn?: number | undefined;
}

interface Format {
  opening: RegExp;
  /** In their order. Pictures that somebody has made to hold the server consist of millions of parts, so nothing costly may be done for each. */
  findNotes(picture: Uint8Array, data: DataView): Generator<Note>;
  /** `gone` are the bytes that the picture was longer. */
  finish?(plain: Uint8Array, gone: number, hasTurn: boolean): void;
}

/**
 * What lies behind the end of a picture goes as well: phones put short films there, and further pictures. Of several parts that can say which side is up
 * browsers read only the first, also where that doesn't say it.
 */
const formats: readonly Format[] = [
  { opening: /^\xff\xd8/, findNotes: notesOfJpeg },
  { opening: /^\x89PNG/, findNotes: notesOfPng },
  { opening: /^RIFF.{4}WEBP/s, findNotes: notesOfWebp, finish: finishWebp },
];

const letters = (text: string) => Uint8Array.from(text, (letter) => letter.charCodeAt(0));

/** Four letters as the number that they are in a file. */
const nameOf = (text: string) => new DataView(letters(text).buffer).getUint32(0);

const namesOf = (texts: string): ReadonlySet<number> => new Set((texts.match(/.{4}/g) ?? []).map(nameOf));

function* notesOfJpeg(jpeg: Uint8Array, data: DataView): Generator<Note> {
  let [end, mayTurn, hasPixels] = [2, true, false];
  let start = nextMarker(jpeg, end);
  while (start + 4 <= jpeg.length && jpeg[start + 1] !== endOfImage) {
    // Nothing reads what lies between two segments.
    if (start > end) yield { start: end, end: start };
    const marker = jpeg[start + 1];
    const ownEnd = start + 2 + Math.max(2, data.getUint16(start + 2));
    const next = nextMarker(jpeg, ownEnd);
    const name = start + 8 <= jpeg.length ? data.getUint32(start + 4) : 0;
    // The pixels follow the start of a scan. A damaged one among them may look like a marker, but no other follows where that part would end.
    hasPixels ||= marker === startOfScan;
    end = hasPixels ? next : ownEnd;
    const isExif = marker === 0xe1 && name === nameOfExif && jpeg[start + 8] === 0 && ownEnd > start + 10;
    const colors = colorSegments.get(marker);
    if (colors?.name === name) {
      const colorEnd = start + colors.length;
      if (ownEnd > colorEnd) {
        end = next;
        yield { start, end, instead: shortSegment(jpeg.slice(start, colorEnd)) };
      }
    } else if (isAddedByProgram(marker) && (!hasPixels || next === ownEnd)) {
      end = next;
      const exif = isExif && mayTurn ? findTurn(data, start + 10, ownEnd) : undefined;
      yield { start, end, instead: exif && joinBytes([exifSegment, exif]), turn: exif?.[placeOfTurn] };
    }
    if (isExif || hasPixels) mayTurn = false;
    start = next;
  }
  if (start > end && jpeg[start + 1] === endOfImage) yield { start: end, end: start };
  yield { start: start + 2, end: jpeg.length };
}

const [endOfImage, startOfScan] = [0xd9, 0xda];

/** Where the next segment begins. Among the pixels such a byte has a zero behind it, or the number of a part of them. */
function nextMarker(jpeg: Uint8Array, from: number): number {
  let start = jpeg.indexOf(0xff, from);
  while (start >= 0 && isAmongPixels(jpeg[start + 1])) start = jpeg.indexOf(0xff, start + 1);
  return start < 0 ? jpeg.length : start;
}

const isAmongPixels = (marker: number) => marker < 2 || marker === 0xff || (marker >= 0xd0 && marker <= 0xd7);

const isAddedByProgram = (marker: number) => (marker >= 0xe0 && marker <= 0xef) || marker === 0xfe;

/** Those that say something about colours, and how many bytes of them do. */
const colorSegments: ReadonlyMap<number, { name: number; length: number }> = new Map([
  [0xe0, { name: nameOf('JFIF'), length: 18 }],
  [0xe2, { name: nameOf('ICC_'), length: Number.POSITIVE_INFINITY }],
  [0xee, { name: nameOf('Adob'), length: 16 }],
]);

/** One that ends earlier than it did. The sizes of a small picture end the first kind, and that picture is gone. */
function shortSegment(segment: Uint8Array): Uint8Array {
  segment.set([0, segment.length - 2], 2);
  return segment[1] === 0xe0 ? segment.fill(0, 16) : segment;
}

function* notesOfPng(png: Uint8Array, data: DataView): Generator<Note> {
  let mayTurn = true;
  for (let start = 8; start + 12 <= png.length; ) {
    const end = start + 12 + data.getUint32(start);
    const name = data.getUint32(start + 4);
    if (name === lastOfPng) yield { start: end, end: png.length };
    if (name === lastOfPng) return;
    // Without those that begin with a capital there is no picture.
    const isNeeded = (png[start + 4] & 0x20) === 0;
    // One whose checksum is wrong isn't read.
    const isTurn = mayTurn && name === exifOfPng && end <= png.length && isWhole(png.subarray(start, end));
    if (!isNeeded && !looksOfPng.has(name)) {
      const exif = isTurn ? findTurn(data, start + 8, end - 4) : undefined;
      yield { start, end, instead: exifChunk(exif), turn: exif?.[placeOfTurn] };
    }
    if (isTurn) mayTurn = false;
    start = end;
  }
}

const isWhole = (chunk: Uint8Array) =>
  crc32(chunk.subarray(4, -4)) === new DataView(chunk.buffer, chunk.byteOffset).getUint32(chunk.length - 4);

const exifChunk = (exif: Uint8Array | undefined) =>
  exif && pngChunk('eXIf', exif.length, (chunk) => exif.forEach((byte, k) => void chunk.setUint8(k, byte)));

const [lastOfPng, exifOfPng] = ['IEND', 'eXIf'].map(nameOf);

/** Chunks that say how its pixels look, how large they are and how they move. */
const looksOfPng = namesOf('tRNScHRMgAMAiCCPsBITsRGBcICPmDCVcLLIbKGDhISTpHYsoFFssPLTacTLfcTLfdAT');

function* notesOfWebp(webp: Uint8Array, data: DataView): Generator<Note> {
  const ownEnd = webp.length < 12 ? 0 : data.getUint32(4, true) + 8;
  let [start, mayTurn, hasPixels] = [12, true, false];
  while (start + 8 <= webp.length && !(hasPixels && start >= ownEnd)) {
    const length = data.getUint32(start + 4, true);
    const end = start + 8 + length + (length % 2);
    const name = data.getUint32(start);
    const isExif = name === exifOfWebp;
    if (!looksOfWebp.has(name)) {
      const content = start + 12 <= webp.length && data.getUint32(start + 8) === nameOfExif ? start + 14 : start + 8;
      const exif = isExif && mayTurn ? findTurn(data, content, end) : undefined;
      yield {
        start,
        end,
        instead: exif && joinBytes([letters('EXIF'), Uint8Array.of(exif.length, 0, 0, 0), exif]),
        turn: exif?.[placeOfTurn],
      };
    }
    if (isExif) mayTurn = false;
    hasPixels ||= pixelsOfWebp.has(name);
    start = end;
  }
  if (hasPixels && start >= ownEnd) yield { start, end: webp.length };
}

const exifOfWebp = nameOf('EXIF');

const pixelsOfWebp = namesOf('VP8 VP8LANMF');

const looksOfWebp = new Set([...pixelsOfWebp, ...namesOf('VP8XALPHICCPANIM')]);

/** It begins with its length, also where it breaks off before that, and its first chunk may tell which notes follow. */
function finishWebp(webp: Uint8Array, gone: number, hasTurn: boolean): void {
  const data = new DataView(webp.buffer);
  data.setUint32(4, Math.max(webp.length - 8, data.getUint32(4, true) - gone), true);
  if (webp.length > 20 && data.getUint32(12) === nameOf('VP8X'))
    webp[20] = (webp[20] & ~(hasExif | hasXmp)) | (hasTurn ? hasExif : 0);
}

const [hasExif, hasXmp] = [8, 4];

/** Nothing but which side is up, where a camera has noted that in the way that browsers read, and it isn't the usual one. */
function findTurn(data: DataView, start: number, to: number): Uint8Array | undefined {
  const end = Math.min(to, data.byteLength);
  if (end - start < shortestExif) return undefined;
  const order = data.getUint32(start);
  const isLittleEndian = order === littleEndian;
  if (!isLittleEndian && order !== bigEndian) return undefined;
  const list = start + data.getUint32(start + 4, isLittleEndian);
  if (list + 2 > end) return undefined;
  const listEnd = Math.min(end, list + 2 + 12 * data.getUint16(list, isLittleEndian));
  for (let entry = list + 2; entry + 12 <= listEnd; entry += 12) {
    const [tag, type, turn] = [0, 2, 8].map((place) => data.getUint16(entry + place, isLittleEndian));
    const isTurn = tag === 0x112 && type === 3 && data.getUint32(entry + 4, isLittleEndian) === 1;
    if (isTurn && turn >= 1 && turn <= 8) return turn > 1 ? exifOf(turn) : undefined;
  }
  return undefined;
}

const [littleEndian, bigEndian, nameOfExif] = ['II*\0', 'MM\0*', 'Exif'].map(nameOf);

const exifOf = (turn: number) =>
  Uint8Array.of(0x4d, 0x4d, 0, 42, 0, 0, 0, 8, 0, 1, 1, 0x12, 0, 3, 0, 0, 0, 1, 0, turn, 0, 0, 0, 0, 0, 0);

const placeOfTurn = 19;

/** With which side is up alone, and not even what ends a list. */
const shortestExif = 22;

/** How the segment begins in which a JPEG has that. */
const exifSegment = joinBytes([Uint8Array.of(0xff, 0xe1, 0, exifOf(1).length + 8), letters('Exif\0\0')]);
