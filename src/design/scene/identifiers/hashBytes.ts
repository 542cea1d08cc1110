/** The SHA-1 digest, 20 bytes. It names images and tells contents apart; it keeps no secrets. */
export function hashBytes(bytes: Uint8Array): Uint8Array {
  const digest = new Uint32Array([0x67452301, 0xefcdab89, 0x98badcfe, 0x10325476, 0xc3d2e1f0]);
  const words = new Uint32Array(80);
  const whole = bytes.length - (bytes.length % blockLength);
  const view = new DataView(bytes.buffer, bytes.byteOffset, bytes.byteLength);
  for (let offset = 0; offset < whole; offset += blockLength) digestBlock(digest, words, view, offset);
  const rest = new DataView(lastBlocks(bytes.subarray(whole), bytes.length).buffer);
  for (let offset = 0; offset < rest.byteLength; offset += blockLength) digestBlock(digest, words, rest, offset);

  const result = new DataView(new ArrayBuffer(20));
  for (const [k, word] of digest.entries()) result.setUint32(4 * k, word);
  return new Uint8Array(result.buffer);
}

/** Two lower-case digits for each byte. */
export function bytesToHex(bytes: Uint8Array): string {
  return Array.from(bytes, (byte) => byte.toString(16).padStart(2, '0')).join('');
}

const blockLength = 64;

/** What remains after the last whole block, a single 1 bit, and the length of everything in bits. */
function lastBlocks(rest: Uint8Array, length: number): Uint8Array<ArrayBuffer> {
  const blocks = new Uint8Array(rest.length + 9 > blockLength ? 2 * blockLength : blockLength);
  blocks.set(rest);
  blocks[rest.length] = 0x80;
  const view = new DataView(blocks.buffer);
  view.setUint32(blocks.length - 8, Math.floor(length / 2 ** 29));
  view.setUint32(blocks.length - 4, length * 8);
  return blocks;
}

function digestBlock(digest: Uint32Array, words: Uint32Array, bytes: DataView, offset: number): void {
  for (let k = 0; k < 16; k++) words[k] = bytes.getUint32(offset + 4 * k);
  for (let k = 16; k < 80; k++) words[k] = turned(words[k - 3] ^ words[k - 8] ^ words[k - 14] ^ words[k - 16], 1);
  let [a, b, c, d, e] = digest;
  for (let k = 0; k < 80; k++) {
    let mixed = b ^ c ^ d;
    if (k < 20) mixed = d ^ (b & (c ^ d));
    else if (k >= 40 && k < 60) mixed = (b & c) | (d & (b | c));
    const next = (turned(a, 5) + mixed + e + roundConstants[Math.floor(k / 20)] + words[k]) | 0;
    e = d;
    d = c;
    c = turned(b, 30);
    b = a;
    a = next;
  }
  digest[0] += a;
  digest[1] += b;
  digest[2] += c;
  digest[3] += d;
  digest[4] += e;
}

const roundConstants = [0x5a827999, 0x6ed9eba1, 0x8f1bbcdc, 0xca62c1d6];

function turned(word: number, bits: number): number {
  return (word << bits) | (word >>> (32 - bits));
}
