import { crc32 } from '../bytes/crc32';
import { joinBytes } from '../bytes/joinBytes';

/** What a PNG can say of itself, in chunks that other programs know, too. */
export interface PngNotes {
  /** How many of its pixels lie on one of what it shows. */
  readonly scale: number;
  /** On which it lies, from 0 to 255. */
  readonly ground: readonly [red: number, green: number, blue: number];
  /** Where the upper left corner of what it shows lies. Older ones don't say. */
  readonly place?: Readonly<{ x: number; y: number }> | undefined;
}

export function withPngNotes(png: Uint8Array, { scale, ground, place }: PngNotes): Uint8Array {
  const pixels = Math.round(scale * unit);
  const notes = [
    pngChunk('pHYs', 9, (data) => [0, 4].forEach((at) => void data.setUint32(at, pixels))),
    pngChunk('bKGD', 6, (data) => ground.forEach((part, k) => void data.setUint16(2 * k, part))),
    ...(place
      ? [
          pngChunk('oFFs', 9, (data) =>
            [place.x, place.y].forEach((at, k) => void data.setInt32(4 * k, Math.round(at * scale))),
          ),
        ]
      : []),
  ];
  return joinBytes([png.subarray(0, headerEnd), ...notes, png.subarray(headerEnd)]);
}

/** What `withPngNotes` has noted. */
export function findPngNotes(png: Uint8Array): PngNotes | undefined {
  const data = new DataView(png.buffer, png.byteOffset, png.byteLength);
  const [physical, ground] = [headerEnd + 8, headerEnd + 29];
  if (png.length < ground + 6 || nameAt(png, physical - 4) !== 'pHYs' || nameAt(png, ground - 4) !== 'bKGD') return;
  const scale = data.getUint32(physical) / unit;
  if (!(scale > 0)) return;
  const offset = ground + 18;
  const isPlaced = png.length >= offset + 9 && nameAt(png, offset - 4) === 'oFFs';
  return {
    scale,
    ground: [data.getUint16(ground), data.getUint16(ground + 2), data.getUint16(ground + 4)],
    ...(isPlaced && { place: { x: data.getInt32(offset) / scale, y: data.getInt32(offset + 4) / scale } }),
  };
}

/** The signature and the first chunk. */
const headerEnd = 33;

/** Whole numbers of pixels lie on a unit, which a PNG may leave open: here so many pixels of what it shows. */
const unit = 1_000_000;

/** A part of a PNG, with `length` bytes that `write` fills in. */
export function pngChunk(name: string, length: number, write: (data: DataView) => void): Uint8Array {
  const bytes = new Uint8Array(length + 12);
  const data = new DataView(bytes.buffer);
  data.setUint32(0, length);
  bytes.set(new TextEncoder().encode(name), 4);
  write(new DataView(bytes.buffer, 8, length));
  data.setUint32(length + 8, crc32(bytes.subarray(4, length + 8)));
  return bytes;
}

function nameAt(png: Uint8Array, start: number): string {
  return String.fromCharCode(...png.subarray(start, start + 4));
}
