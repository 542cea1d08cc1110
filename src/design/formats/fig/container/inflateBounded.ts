import { Inflate } from 'fflate';

export const tooLarge = 'Распакованный .fig превышает допустимый размер.';

/** Unpacks raw deflate, which can be a thousand times as long, and stops as soon as it exceeds the limit. Where `isKept` is false, nothing is kept. */
export function inflateBounded(packed: Uint8Array, limit: number, isKept = true): Uint8Array {
  const pieces: Uint8Array[] = [];
  let length = 0;
  const inflate = new Inflate((piece) => {
    length += piece.length;
    if (length > limit) throw new Error(tooLarge);
    if (isKept) pieces.push(piece);
  });
  for (let start = 0; start === 0 || start < packed.length; start += step)
    inflate.push(packed.subarray(start, start + step), start + step >= packed.length);
  return isKept ? joined(pieces, length) : new Uint8Array();
}

/** What a piece of this length unpacks to always fits into memory, also before it is counted. */
const step = 4096;

function joined(pieces: Uint8Array[], length: number): Uint8Array {
  const bytes = new Uint8Array(length);
  let offset = 0;
  for (const piece of pieces) {
    bytes.set(piece, offset);
    offset += piece.length;
  }
  return bytes;
}
