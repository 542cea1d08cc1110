import { promisify } from 'node:util';
import { constants, crc32, deflateRaw, deflateRawSync, gunzipSync, type ZlibOptions } from 'node:zlib';
import { inThreads } from './currentVisit';
import { picturesIn } from './picturesIn';

/** Packed JSON text, and for the types what it says: whoever reads it from the database knows. */
export type PackedJson<Value> = Buffer & { readonly value?: Value };

/**
 * A text as a gzip file whose compressed blocks other files can take over as they are.
 * So a project is compressed once, when it is stored, and no answer that has it does that again.
 */
export async function packText(text: string | Buffer): Promise<Buffer> {
  const bytes = typeof text === 'string' ? Buffer.from(text) : text;
  // At most: the text lies there twice, and with a single letter beyond Latin each of its letters takes two bytes, here and in what it was made of.
  const memory = bytes.length + 2 * text.length;
  const pack = () => Promise.all(Array.from(partsOf(bytes), ([part, options]) => deflate(part, options)));
  return gzipFile(bytes, ...(await inThreads(memory, pack)));
}

/** The same, which everybody waits for. `compressed` are the parts of the text that are compressed already, in their order. */
export function packTextSync(text: string | Buffer, compressed?: Iterable<Buffer>): Buffer {
  const bytes = typeof text === 'string' ? Buffer.from(text) : text;
  return gzipFile(bytes, ...Array.from(partsOf(bytes, compressed), ([part, options]) => deflateRawSync(part, options)));
}

export function unpackText(packed: Buffer): string {
  return unpack(packed).toString();
}

/** The text as bytes, which takes much less time where it is long. */
export function unpack(packed: Buffer): Buffer {
  return gunzipSync(packed, { chunkSize: unpackedSize(packed) + spareBytes });
}

/** Bytes that a packed text takes once it is unpacked. */
export function unpackedSize(packed: Buffer): number {
  return packed.readUInt32LE(packed.length - 4);
}

/** Tells packed texts apart: the checksum and the length that end the file. */
export function checksumOf(packed: Buffer): string {
  return packed.toString('hex', packed.length - 8);
}

/** Whether what a device says can be one. */
export const isChecksum = (text: string) => /^[\da-f]{16}$/.test(text);

/** One gzip file with all that the pieces say, in parts: plain texts, and packed ones whose blocks go over unchanged. */
export function* joinPacked(pieces: Iterable<string | Buffer>): Generator<Buffer> {
  yield fileHead;
  let checksum = 0;
  let byteLength = 0;
  for (const piece of pieces) {
    const packed = typeof piece === 'string' ? packTextSync(piece) : piece;
    const end = packed.length - fileEndLength;
    yield packed.subarray(fileHead.length, end);
    const ownLength = packed.readUInt32LE(end + 6);
    checksum = joinChecksums(checksum, packed.readUInt32LE(end + 2), ownLength);
    byteLength += ownLength;
  }
  yield fileEnd(checksum, byteLength);
}

/** Large pictures are packed apart from what lies between them. */
function* partsOf(
  bytes: Buffer,
  pictures: Iterable<Buffer> = picturesIn(bytes),
): Generator<[part: Buffer, options: ZlibOptions]> {
  let end = 0;
  for (const picture of pictures) {
    if (picture.length < largePicture) continue;
    const start = picture.byteOffset - bytes.byteOffset;
    yield [bytes.subarray(end, start), asBlocks];
    yield [picture, asPictureBlocks];
    end = start + picture.length;
  }
  yield [bytes.subarray(end), asBlocks];
}

const deflate = (bytes: Buffer, options: ZlibOptions) =>
  promisify<Buffer, ZlibOptions, Buffer>(deflateRaw)(bytes, { ...options, chunkSize: bytes.length + spareBytes });

/**
 * What Node's threads pack or unpack has room for all that comes out, and a little more: otherwise they wait for the server's next free moment after every
 * 16 KB, and on a busy server that takes seconds.
 */
export const spareBytes = 64;

/** Ends the blocks on a whole byte, without calling any of them the last, and has what follows refer to nothing before. */
const asBlocks = { finishFlush: constants.Z_FULL_FLUSH };

/** A picture is compressed already: to look for repetitions in it takes five times as long, and finds none. */
const asPictureBlocks = { ...asBlocks, strategy: constants.Z_HUFFMAN_ONLY };

/** Bytes of a picture that is worth it: each part takes memory of its own meanwhile. Small ones may also repeat each other, which saves room. */
const largePicture = 256 * 1024;

/** The signature, "deflated", and neither a name nor a time. */
const fileHead = Buffer.from([0x1f, 0x8b, 8, 0, 0, 0, 0, 0, 0, 0xff]);

const fileEndLength = 10;

function gzipFile(bytes: Buffer, ...blocks: Buffer[]): Buffer {
  return Buffer.concat([fileHead, ...blocks, fileEnd(crc32(bytes), bytes.length)]);
}

/** An empty last block, and by what the reader checks the text. */
function fileEnd(checksum: number, byteLength: number): Buffer {
  const end = Buffer.alloc(fileEndLength);
  end.writeUInt8(3);
  end.writeUInt32LE(checksum, 2);
  end.writeUInt32LE(byteLength % 2 ** 32, 6);
  return end;
}

/** The CRC-32 of two texts in a row: as if as many zeros as the second is long followed the first, with the second's laid over them. */
function joinChecksums(first: number, second: number, secondLength: number): number {
  let zeros = 0x80000000;
  let power = 0x00800000; // one zero byte
  for (let rest = secondLength; rest > 0; rest = Math.floor(rest / 2)) {
    if (rest % 2) zeros = multiply(zeros, power);
    power = multiply(power, power);
  }
  return (multiply(first, zeros) ^ second) >>> 0;
}

/** The product of two polynomials with the factors 0 and 1, modulo that of CRC-32. The highest bit is the factor of x⁰. */
function multiply(a: number, b: number): number {
  let product = 0;
  let shifted = b;
  for (let bit = 31; bit >= 0; bit--) {
    if ((a >>> bit) & 1) product ^= shifted;
    shifted = shifted & 1 ? (shifted >>> 1) ^ 0xedb88320 : shifted >>> 1;
  }
  return product >>> 0;
}
