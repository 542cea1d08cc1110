import { joinBytes } from '../bytes/joinBytes';
import { pngChunk } from './pngNotes';

/**
 * A PNG, JPEG or WebP without what cameras and programs have noted in it, such as where it was taken; the very same bytes where nothing is. Its pixels
 * aren't touched, and its colours and which side is up stay. Other files stay as they are.
 */
export function withoutPictureNotes(picture: Uint8Array): Uint8Array {
  const start = String.fromCharCode(...picture.subarray(0, 12));
  const format = formats.find(({ opening }) => opening.test(start));
  if (!format) return picture;
  const plain = new Uint8Array(picture);
  let [length, end, hasTurn] = [0, 0, false];
  /** What a part says of its length may lead beyond the picture. */
  const keepUntil = (position: number) => {
    const stop = Math.min(position, picture.length);
    plain.copyWithin(length, end, stop);
    length += Math.max(0, stop - end);
  };
  for (const note of format.findNotes(picture, new DataView(picture.buffer, picture.byteOffset, picture.byteLength))) {
    keepUntil(note.start);
    end = note.end;
    if (!note.turn) continue;
    const exif = format.noteTurn(exifOf(note.turn));
    plain.set(exif, length);
    length += exif.length;
    hasTurn = true;
  }
  keepUntil(picture.length);
  if (length >= picture.length) return picture;
  const result = plain.slice(0, length);
  format.finish?.(result, hasTurn);
  return result;
}

/** A part of a picture that goes, and which side is up, from 2 to 8, where it says so and that isn't the usual one. */
interface Note {
  start: number;
  end: number;
  turn?: number | undefined;
}

interface Format {
  opening: RegExp;
  /** In their order. Pictures that somebody has made to hold the server consist of millions of parts, so nothing costly may be done for each. */
  findNotes(picture: Uint8Array, data: DataView): Generator<Note>;
  noteTurn(exif: Uint8Array): Uint8Array;
  finish?(plain: Uint8Array, hasTurn: boolean): void;
}

/** What lies behind the end of a picture goes as well: phones put short films there, and further pictures. */
const formats: readonly Format[] = [
  {
    opening: /^\xff\xd8/,
    findNotes: notesOfJpeg,
    noteTurn: (exif) => joinBytes([Uint8Array.of(0xff, 0xe1, 0, exif.length + 8), letters('Exif\0\0'), exif]),
  },
  {
    opening: /^\x89PNG/,
    findNotes: notesOfPng,
    noteTurn: (exif) =>
      pngChunk('eXIf', exif.length, (chunk) => exif.forEach((byte, k) => void chunk.setUint8(k, byte))),
  },
  {
    opening: /^RIFF.{4}WEBP/s,
    findNotes: notesOfWebp,
    noteTurn: (exif) => joinBytes([letters('EXIF'), Uint8Array.of(exif.length, 0, 0, 0), exif]),
    finish: finishWebp,
  },
];

const letters = (text: string) => Uint8Array.from(text, (letter) => letter.charCodeAt(0));

/** Four letters as the number that they are in a file. */
const nameOf = (text: string) => new DataView(letters(text).buffer).getUint32(0);

const namesOf = (texts: string): ReadonlySet<number> => new Set((texts.match(/.{4}/g) ?? []).map(nameOf));

function* notesOfJpeg(jpeg: Uint8Array, data: DataView): Generator<Note> {
  let start = nextMarker(jpeg, 2);
  while (start + 4 <= jpeg.length && jpeg[start + 1] !== endOfImage) {
    const end = start + 2 + data.getUint16(start + 2);
    const name = start + 8 <= jpeg.length ? data.getUint32(start + 4) : 0;
    if (isNote(jpeg[start + 1], name))
      yield { start, end, turn: name === nameOfExif ? findTurn(data, start + 4, end) : undefined };
    start = nextMarker(jpeg, end);
  }
  yield { start: start + 2, end: jpeg.length };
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
function isNote(marker: number, name: number): boolean {
  const isAdded = (marker >= 0xe0 && marker <= 0xef) || marker === 0xfe;
  return isAdded && colorSegments.get(marker) !== name;
}

const colorSegments: ReadonlyMap<number, number> = new Map([
  [0xe0, nameOf('JFIF')],
  [0xe2, nameOf('ICC_')],
  [0xee, nameOf('Adob')],
]);

function* notesOfPng(png: Uint8Array, data: DataView): Generator<Note> {
  for (let start = 8; start + 12 <= png.length; ) {
    const end = start + 12 + data.getUint32(start);
    const name = data.getUint32(start + 4);
    if (name === lastOfPng) yield { start: end, end: png.length };
    if (name === lastOfPng) return;
    // Without those that begin with a capital there is no picture.
    const isNeeded = (png[start + 4] & 0x20) === 0;
    if (!isNeeded && !looksOfPng.has(name))
      yield { start, end, turn: name === exifOfPng ? findTurn(data, start + 8, end - 4) : undefined };
    start = end;
  }
}

const [lastOfPng, exifOfPng] = ['IEND', 'eXIf'].map(nameOf);

/** Chunks that say how its pixels look, how large they are and how they move. */
const looksOfPng = namesOf('tRNScHRMgAMAiCCPsBITsRGBcICPmDCVcLLIbKGDhISTpHYsoFFssPLTacTLfcTLfdAT');

function* notesOfWebp(webp: Uint8Array, data: DataView): Generator<Note> {
  for (let start = 12; start + 8 <= webp.length; ) {
    const length = data.getUint32(start + 4, true);
    const end = start + 8 + length + (length % 2);
    const name = data.getUint32(start);
    if (!looksOfWebp.has(name))
      yield { start, end, turn: name === exifOfWebp ? findTurn(data, start + 8, end) : undefined };
    start = end;
  }
}

const exifOfWebp = nameOf('EXIF');

const looksOfWebp = namesOf('VP8XVP8 VP8LALPHICCPANIMANMF');

/** It begins with its length, and its first chunk may tell which notes follow. */
function finishWebp(webp: Uint8Array, hasTurn: boolean): void {
  const data = new DataView(webp.buffer);
  data.setUint32(4, webp.length - 8, true);
  if (webp.length > 20 && data.getUint32(12) === nameOf('VP8X'))
    webp[20] = (webp[20] & ~(hasExif | hasXmp)) | (hasTurn ? hasExif : 0);
}

const [hasExif, hasXmp] = [8, 4];

/** Which side is up, where a camera has noted that and it isn't the usual one. */
function findTurn(data: DataView, from: number, to: number): number | undefined {
  const end = Math.min(to, data.byteLength);
  if (end - from < shortestExif) return undefined;
  const start = data.getUint32(from) === nameOfExif ? from + 6 : from;
  if (end - start < shortestExif) return undefined;
  const isLittleEndian = data.getUint8(start) === 0x49;
  const list = start + data.getUint32(start + 4, isLittleEndian);
  if (list + 2 > end) return undefined;
  const listEnd = Math.min(end, list + 2 + 12 * data.getUint16(list, isLittleEndian));
  for (let entry = list + 2; entry + 12 <= listEnd; entry += 12) {
    if (data.getUint16(entry, isLittleEndian) !== 0x112) continue;
    const turn = data.getUint16(entry + 8, isLittleEndian);
    return turn >= 2 && turn <= 8 ? turn : undefined;
  }
  return undefined;
}

const nameOfExif = nameOf('Exif');

/** Nothing but which side is up. */
const exifOf = (turn: number) =>
  Uint8Array.of(0x4d, 0x4d, 0, 42, 0, 0, 0, 8, 0, 1, 1, 0x12, 0, 3, 0, 0, 0, 1, 0, turn, 0, 0, 0, 0, 0, 0);

/** So that none is ever replaced by something longer, which would lie over what follows. */
const shortestExif = exifOf(1).length;
