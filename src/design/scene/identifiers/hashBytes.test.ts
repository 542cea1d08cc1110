/*
 * Holds the digests against Node's own SHA-1, and the text keys against known values.
 */
import { createHash } from 'node:crypto';
import { bytesToHex } from '@noble/hashes/utils.js';
import { expect, test } from 'vitest';
import { hashBytes } from './hashBytes';
import { textKey, textVersion } from './textKey';

test('a digest is the SHA-1 of the bytes, however many there are', () => {
  const everything = Uint8Array.from({ length: 300 }, (_, k) => (k * 37 + 5) % 256);
  // SHA-1 works in blocks of 64 bytes and adds at least 9, so 55 still fits one block and 56 needs
  // two.
  for (const length of [0, 1, 3, 55, 56, 63, 64, 65, 119, 120, 128, 299]) {
    const bytes = everything.subarray(1, 1 + length);
    expect(bytesToHex(hashBytes(bytes))).toBe(createHash('sha1').update(bytes).digest('hex'));
  }
});

test('texts have a key and a version of their own', () => {
  // The digest that the standard gives for this text.
  expect(textKey('abc')).toBe('a9993e364706816aba3e25717850c26c9cd0d89d');
  // The top bit is cleared: a9 becomes 29, while 47 has none to lose.
  expect(textVersion('abc')).toBe(`${0x29993e36}:${0x4706816a}`);
});
