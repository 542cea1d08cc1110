/**
 * Finds the format and size of a picture by trying PNG, JPEG and WebP in turn. A reader returns
 * nothing where the bytes aren't its own or break off too early, and the next one tries.
 * `findImageHeader` hands that nothing on, while `readImageHeader` turns it into an error; an
 * animated WebP throws from both. Sizes are given as the file states them, without an upper limit,
 * and may be zero.
 */
export interface ImageHeader {
  mime: 'image/png' | 'image/jpeg' | 'image/webp';
  width: number;
  height: number;
}

export const invalidPicture = 'Выберите корректное изображение PNG, JPEG или WebP.';

/** The format and the pixel size of a picture, read from its first bytes without decoding it. */
export function readImageHeader(bytes: Uint8Array): ImageHeader {
  const header = findImageHeader(bytes);
  if (!header) throw new Error(invalidPicture);
  return header;
}

/** Nothing for another format, and for a picture whose size stands behind these bytes. */
export function findImageHeader(bytes: Uint8Array): ImageHeader | undefined {
  // The view keeps the array's own offset, as the bytes may be a part of a larger buffer.
  const data = new DataView(bytes.buffer, bytes.byteOffset, bytes.byteLength);
  return readPng(data) ?? readJpeg(data) ?? readWebp(data);
}

function readPng(data: DataView): ImageHeader | undefined {
  if (data.byteLength < 33 || textAt(data, 0, 8) !== '\x89PNG\r\n\x1a\n') return;
  if (data.getUint32(8) !== 13 || textAt(data, 12, 4) !== 'IHDR') return;
  return { mime: 'image/png', width: data.getUint32(16), height: data.getUint32(20) };
}

/** The size stands in the first frame's segment, behind any number of others. */
function readJpeg(data: DataView): ImageHeader | undefined {
  if (data.byteLength < 12 || data.getUint16(0) !== 0xffd8) return;
  let position = 2;
  while (position + 4 <= data.byteLength) {
    if (data.getUint8(position) !== 0xff) return;
    // Any number of fill bytes may stand before a marker.
    while (position < data.byteLength && data.getUint8(position) === 0xff) position++;
    // The marker and its two bytes of length must still fit.
    if (position + 3 > data.byteLength) return;
    const marker = data.getUint8(position++);
    if (marker === endOfImage || marker === startOfScan) return;
    if (marker === 1 || (marker >= 0xd0 && marker <= 0xd7)) continue; // these have no length
    const length = data.getUint16(position);
    // The length counts its own two bytes, on which `position` stands, so adding it leads to the
    // next marker.
    if (length < 2 || position + length > data.byteLength) return;
    if (startsOfFrame.has(marker))
      return length < 8
        ? undefined
        : { mime: 'image/jpeg', width: data.getUint16(position + 5), height: data.getUint16(position + 3) };
    position += length;
  }
  return;
}

const endOfImage = 0xd9;
const startOfScan = 0xda;
/**
 * 0xc4, 0xc8 and 0xcc are left out: they lie in the same range but start no frame, and their
 * content would be taken for a size.
 */
const startsOfFrame = new Set([0xc0, 0xc1, 0xc2, 0xc3, 0xc5, 0xc6, 0xc7, 0xc9, 0xca, 0xcb, 0xcd, 0xce, 0xcf]);

function readWebp(data: DataView): ImageHeader | undefined {
  if (data.byteLength < 25 || textAt(data, 0, 4) !== 'RIFF' || textAt(data, 8, 4) !== 'WEBP') return;
  // The stated length leaves out the first 8 bytes.
  if (data.getUint32(4, true) + 8 !== data.byteLength) return;
  const size = webpSizes[textAt(data, 12, 4)]?.(data);
  return size && { mime: 'image/webp', width: size[0], height: size[1] };
}

/** Width and height by the kind of the first chunk: extended, lossy or lossless. */
const webpSizes: Record<string, (data: DataView) => [width: number, height: number] | undefined> = {
  VP8X(data) {
    if (data.byteLength < 30 || data.getUint32(16, true) !== 10) return;
    if (data.getUint8(20) & 2) throw new Error('Анимированный WebP не поддерживается. Выберите статичное изображение.');
    // Each side has 24 bits, lowest byte first, and is stored as one less. Reading four bytes from
    // one place earlier and shifting by 8 drops the foreign byte: 4, 0, 0 gives 5.
    return [(data.getUint32(23, true) >>> 8) + 1, (data.getUint32(26, true) >>> 8) + 1];
  },
  'VP8 '(data) {
    if (data.byteLength < 30 || textAt(data, 23, 3) !== '\x9d\x01\x2a') return;
    // The upper two bits of each number are a scale for showing it, not a part of the size.
    return [data.getUint16(26, true) & 0x3fff, data.getUint16(28, true) & 0x3fff];
  },
  VP8L(data) {
    if (data.getUint8(20) !== 0x2f) return;
    const sizes = data.getUint32(21, true);
    // Both sides share one number, 14 bits each with the width lowest, and are stored as one less.
    return [(sizes & 0x3fff) + 1, ((sizes >>> 14) & 0x3fff) + 1];
  },
};

function textAt(data: DataView, offset: number, length: number): string {
  return String.fromCharCode(...new Uint8Array(data.buffer, data.byteOffset + offset, length));
}
