/*
 * Checks `ByteBuffer` against exact bytes, not only against itself, because a writer and a reader
 * with the same mistake would still agree. Values go through a write and a read by the method
 * names built from their type; further tables cover values that can't be written and data that
 * ends too early.
 */
import { expect, test } from 'vitest';
import { bytesToHex } from '#design/scene';
import { ByteBuffer } from './ByteBuffer';

// 300 has the low seven bits 44, written with the continuation bit as ac, and then 2. Signed
// values put the sign in the lowest bit, so -64 becomes 127, or 7f. 2 to the 56th needs the ninth
// byte, which has no continuation bit.
test.each([
  ['VarUint', 0, '00'],
  ['VarUint', 300, 'ac02'],
  ['VarUint', 4294967295, 'ffffffff0f'],
  ['VarInt', -1, '01'],
  ['VarInt', -64, '7f'],
  ['VarInt', 2147483647, 'feffffff0f'],
  ['VarInt', -2147483648, 'ffffffff0f'],
  ['VarFloat', 0, '00'],
  ['VarFloat', -1, '7f010000'],
  ['VarFloat', 100, '85000090'],
  ['VarFloat', Number.POSITIVE_INFINITY, 'ff000000'],
  ['VarUint64', 128n, '8001'],
  ['VarUint64', 2n ** 56n, '808080808080808001'],
  ['VarUint64', 2n ** 64n - 1n, 'ffffffffffffffffff'],
  ['VarInt64', -(2n ** 63n), 'ffffffffffffffffff'],
  ['VarInt64', 2n ** 63n - 1n, 'feffffffffffffffff'],
  ['String', '', '00'],
  ['String', 'A😀é€', '41f09f9880c3a9e282ac00'],
  ['String', '\uFEFFa text that is longer than a name', `efbbbf${hex('a text that is longer than a name')}00`],
  ['ByteArray', Uint8Array.of(1, 2, 255), '030102ff'],
] as const)('%s %s is written as %s and read back', (type, value, bytes) => {
  const written = new ByteBuffer();
  written[`write${type}`](value as never);
  expect(bytesToHex(written.toUint8Array())).toBe(bytes);
  const read = new ByteBuffer(written.toUint8Array());
  expect(read[`read${type}`]()).toEqual(value);
  // Two hex digits make a byte, so this shows that the read stopped exactly where the value ends.
  expect(read.offset).toBe(bytes.length / 2);
});

test.each<[string, (buffer: ByteBuffer) => void, string]>([
  ['a negative uint', (buffer) => buffer.writeVarUint(-1), 'Outside uint range: -1'],
  ['an int above 32 bits', (buffer) => buffer.writeVarInt(2 ** 31), 'Outside int range: 2147483648'],
  [
    'a uint64 above 64 bits',
    (buffer) => buffer.writeVarUint64(2n ** 64n),
    'Outside uint64 range: 18446744073709551616',
  ],
  ['a number as uint64', (buffer) => buffer.writeVarUint64(5 as never), 'Expected bigint but got number: 5'],
  ['a zero in a text', (buffer) => buffer.writeString('a\0'), 'Cannot encode a string containing the null character'],
])('%s is refused', (_, write, message) => {
  expect(() => write(new ByteBuffer())).toThrow(message);
});

test.each(['Byte', 'VarUint', 'VarInt', 'VarFloat', 'VarUint64', 'ByteArray', 'String'] as const)(
  'no %s is read from bytes behind the end',
  (type) => {
    // The view ends after three bytes, but its storage goes on and has the zero that would end a
    // string. A reader that looks past the view would find it.
    const whole = Uint8Array.of(255, 255, 255, 255, 255, 0);
    const cut = new ByteBuffer(whole.subarray(0, 3));
    // A single byte is missing only at 3. From 1, two bytes of 255 are left, which both promise a
    // further one.
    cut.offset = type === 'Byte' ? 3 : 1;
    expect(() => cut[`read${type}`]()).toThrow(/end|Unterminated/);
  },
);

function hex(text: string): string {
  return bytesToHex(new TextEncoder().encode(text));
}
