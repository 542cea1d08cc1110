import { bytesAt, uint32At } from '../fileBytes';
import { tooLarge } from '../inflateBounded';

export interface ZstdFrame {
  /** Unpacked, in bytes, as the frame declares. */
  size: number;
  /** Where the first block begins. */
  start: number;
}

export interface ZstdBlock {
  type: number;
  /** The length of its content, or how often a single byte repeats. */
  size: number;
  start: number;
  end: number;
}

export const repeatedByte = 1;
export const compressedBlock = 2;
export const damagedBlock = 'Повреждённый блок zstd в .fig.';

export function isZstd(bytes: Uint8Array): boolean {
  return bytes.length >= 4 && uint32At(bytes, 0) === frameSignature;
}

/** Throws where frames claim more than the limit, or can't be read on a small device. Tells how much all of them hold. */
export function checkZstdFrames(data: Uint8Array, limit: number): number {
  let total = 0;
  for (const { size } of readZstdFrames(data, limit)) {
    total += size;
    if (total > limit) throw new Error(tooLarge);
  }
  return total;
}

/** The frames, which follow each other to the end of the data. */
export function* readZstdFrames(data: Uint8Array, limit: number): Generator<ZstdFrame> {
  for (let offset = 0; offset < data.length; ) {
    const { hasChecksum, ...frame } = readFrameHeader(data, offset, limit);
    yield frame;
    offset = frame.start;
    for (const { end } of readZstdBlocks(data, offset)) offset = end;
    if (hasChecksum) offset += bytesAt(data, offset, 4).length;
  }
}

export function* readZstdBlocks(data: Uint8Array, offset: number): Generator<ZstdBlock> {
  for (let isLast = false, start = offset; !isLast; ) {
    const [first, second, third] = bytesAt(data, start, 3);
    const type = (first >> 1) & 3;
    const size = (first >> 3) | (second << 5) | (third << 13);
    if (type > compressedBlock || size > maxBlockSize) throw new Error(damagedBlock);
    const end = start + 3 + bytesAt(data, start + 3, type === repeatedByte ? 1 : size).length;
    yield { type, size, start: start + 3, end };
    isLast = (first & 1) === 1;
    start = end;
  }
}

const frameSignature = 0xfd2fb528;
/** Also unpacked, no block is longer. */
export const maxBlockSize = 128 * 1024;

function readFrameHeader(data: Uint8Array, offset: number, limit: number): ZstdFrame & { hasChecksum: boolean } {
  if (offset + 4 > data.length || uint32At(data, offset) !== frameSignature)
    throw new Error('Неподдерживаемый контейнер zstd в .fig.');
  const [flags] = bytesAt(data, offset + 4, 1);
  if (flags & 0x18) throw new Error('Повреждённый заголовок zstd в .fig.');
  let start = offset + 5;
  const isSingleSegment = (flags & 0x20) !== 0;
  if (!isSingleSegment) {
    const [window] = bytesAt(data, start++, 1);
    const base = 2 ** (10 + (window >> 3));
    if (base + (base / 8) * (window & 7) > limit)
      throw new Error('Окно распаковки .fig слишком большое для этого устройства.');
  }
  start += [0, 1, 2, 4][flags & 3];
  const sizeLength = [isSingleSegment ? 1 : 0, 2, 4, 8][flags >> 6];
  if (!sizeLength)
    throw new Error('Этот .fig использует zstd без указанного размера. Пересохраните локальную копию в Figma.');
  const digits = bytesAt(data, start, sizeLength);
  const size = digits.reduceRight((value, digit) => value * 256 + digit, 0) + (sizeLength === 2 ? 256 : 0);
  if (size > limit) throw new Error(tooLarge);
  return { size, start: start + sizeLength, hasChecksum: (flags & 4) !== 0 };
}
