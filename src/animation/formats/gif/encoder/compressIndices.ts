import type { ByteStream } from './ByteStream';

const mostCodes = 4096;
const slotCount = 1 << 14;

/** Writes palette indices as a GIF's image data: LZW codes in blocks of at most 255 bytes. */
export function compressIndices(indices: Uint8Array, indexBits: number, file: ByteStream): void {
  const clearCode = 1 << indexBits;
  /** Codes of known sequences by their prefix and last index; a table without deletions, searched from the hash on. */
  const keys = new Int32Array(slotCount).fill(-1);
  const codes = new Uint16Array(slotCount);
  const block = new Uint8Array(255);
  let blockLength = 0;
  let pending = 0;
  let pendingBits = 0;
  let codeBits = indexBits + 1;
  let nextCode = clearCode + 2;

  file.bytes(indexBits);
  write(clearCode);
  let prefix = indices[0];
  for (let k = 1; k < indices.length; k++) {
    const index = indices[k];
    const key = (prefix << 8) | index;
    let slot = (Math.imul(key, 0x9e3779b1) >>> 18) & (slotCount - 1);
    while (keys[slot] !== key && keys[slot] >= 0) slot = (slot + 1) & (slotCount - 1);
    if (keys[slot] === key) {
      prefix = codes[slot];
      continue;
    }
    write(prefix);
    prefix = index;
    if (nextCode < mostCodes) {
      // A reader learns each code one step later, and so widens its codes one step later too.
      if (nextCode === 1 << codeBits) codeBits++;
      keys[slot] = key;
      codes[slot] = nextCode++;
    } else {
      write(clearCode);
      keys.fill(-1);
      codeBits = indexBits + 1;
      nextCode = clearCode + 2;
    }
  }
  write(prefix);
  if (nextCode === 1 << codeBits && nextCode < mostCodes) codeBits++;
  write(clearCode + 1);
  if (pendingBits > 0) addByte(pending);
  if (blockLength) writeBlock();
  file.bytes(0);

  function write(code: number): void {
    pending |= code << pendingBits;
    pendingBits += codeBits;
    while (pendingBits >= 8) {
      addByte(pending & 255);
      pending >>>= 8;
      pendingBits -= 8;
    }
  }

  function addByte(byte: number): void {
    block[blockLength++] = byte;
    if (blockLength === 255) writeBlock();
  }

  function writeBlock(): void {
    file.bytes(blockLength);
    file.block(block.subarray(0, blockLength));
    blockLength = 0;
  }
}
