import { bytesToHex } from '@noble/hashes/utils.js';

/** `bytes` random bytes, each as two lower-case hexadecimal digits. */
export function randomHex(bytes = 16): string {
  if (!Number.isInteger(bytes) || bytes < 0) throw new RangeError('bytes must be a non-negative integer');
  return bytesToHex(crypto.getRandomValues(new Uint8Array(bytes)));
}

/** With its sign. */
export function randomInt32(): number {
  return crypto.getRandomValues(new Int32Array(1))[0];
}

/** A whole number from 0 to `length` - 1, each as likely as the others; `length` is at most 2^32. */
export function randomBelow(length: number): number {
  if (!Number.isInteger(length) || length <= 0) throw new RangeError('length must be a positive integer');
  const evenlyShared = 2 ** 32 - (2 ** 32 % length);
  for (;;) {
    const [value] = crypto.getRandomValues(new Uint32Array(1));
    if (value < evenlyShared) return value % length;
  }
}
