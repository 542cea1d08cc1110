import { ByteStream } from './ByteStream';
import { compressIndices } from './compressIndices';
import { paintFrame, type ShownPicture } from './paintFrame';

/** A GIF that grows frame by frame and loops for ever. */
export interface GifEncoder {
  /** Bytes so far. */
  readonly size: number;
  /** Takes opaque RGBA pixels, row by row; all frames are equally large. */
  addFrame(pixels: Uint32Array, width: number, height: number, delayMs: number): void;
  finish(): Uint8Array<ArrayBuffer>;
}

/** Each frame holds only what it changes in the picture that the frames before it left. */
export function createGifEncoder(): GifEncoder {
  const file = new ByteStream();
  let common: Uint32Array = new Uint32Array();
  let shown: ShownPicture | undefined;
  return {
    get size() {
      return file.length;
    },
    addFrame(frame, width, height, delayMs) {
      const { area, palette, isCommon, indices, unchanged, paint } = paintFrame(frame, width, { shown, common });
      const indexBits = isCommon ? commonBits : Math.max(2, Math.ceil(Math.log2(palette.length + 1)));
      if (!shown) writeStart(file, width, height);
      shown = { frame, paint };
      if (isCommon) common = palette;

      file.bytes(0x21, 0xf9, 4, leaveInPlace | isTransparent);
      file.short(Math.round(delayMs / 10));
      file.bytes(unchanged, 0);

      file.bytes(0x2c);
      for (const number of [area.x, area.y, area.width, area.height]) file.short(number);
      file.bytes(isCommon ? 0 : 0x80 | (indexBits - 1));
      if (!isCommon) file.block(colorTable(palette, indexBits));
      compressIndices(indices, indexBits, file);
    },
    finish() {
      file.replace(commonTableStart, colorTable(common, commonBits));
      file.bytes(0x3b);
      return file.taken();
    },
  };
}

/** The next frame is painted over this one, */
const leaveInPlace = 1 << 2;
/** and one index leaves a pixel as it was. */
const isTransparent = 1;

/** The common colours are known only at the end; until then their place is empty. */
const commonTableStart = 13;
const commonBits = 8;

function writeStart(file: ByteStream, width: number, height: number): void {
  file.text('GIF89a');
  file.short(width);
  file.short(height);
  file.bytes(0xf7, 0, 0);
  file.block(colorTable(new Uint32Array(), commonBits));
  file.bytes(0x21, 0xff, 11);
  file.text('NETSCAPE2.0');
  file.bytes(3, 1, 0, 0, 0);
}

function colorTable(palette: Uint32Array, indexBits: number): Uint8Array {
  const table = new Uint8Array(3 << indexBits);
  for (const [k, color] of palette.entries()) table.set([color & 255, (color >> 8) & 255, color >> 16], k * 3);
  return table;
}
