import { createHash } from 'node:crypto';
import { expect, test } from 'vitest';
import { bytesToHex, hashBytes } from './hashBytes';

test('a digest is the SHA-1 of the bytes, however many there are', () => {
  const everything = Uint8Array.from({ length: 300 }, (_, k) => (k * 37 + 5) % 256);
  for (const length of [0, 1, 3, 55, 56, 63, 64, 65, 119, 120, 128, 299]) {
    const bytes = everything.subarray(1, 1 + length);
    expect(bytesToHex(hashBytes(bytes))).toBe(createHash('sha1').update(bytes).digest('hex'));
  }
});
