import { Inflate } from 'fflate';
import { joinBytes } from '#basics';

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
  return isKept ? joinBytes(pieces) : new Uint8Array();
}

/** What a piece of this length unpacks to always fits into memory, also before it is counted. */
const step = 4096;
