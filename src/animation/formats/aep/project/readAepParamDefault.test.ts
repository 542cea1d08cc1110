/*
 * Builds small parameter definitions by hand and checks the default read from them, one kind at a
 * time, then the refusal of short ones.
 */
import { expect, test } from 'vitest';
import { readAepParamDefault } from './readAepParamDefault';

/**
 * `DataView` writes big-endian unless told otherwise, hence the `false` passed to the reader.
 */
function definition(kind: number, length: number, write: (view: DataView) => void = () => {}): Uint8Array {
  const bytes = new Uint8Array(length);
  bytes[15] = kind;
  write(new DataView(bytes.buffer));
  return bytes;
}

// The slider is -98,304 / 65,536 = -1.5. The colour skips its first byte, and 0x33 gives 51 / 255
// = 0.2.
test.each<[string, number, (view: DataView) => void, number[]]>([
  ['a slider', 2, (view) => view.setInt32(140, -98_304), [-1.5]],
  ['a colour', 5, (view) => view.setUint32(60, 0xff_ff_00_33), [1, 0, 0.2, 1]],
  ['a point', 6, (view) => view.setInt32(72, 50 * 65_536), [0, 0.5]],
  ['a choice', 7, (view) => view.setUint16(62, 3), [3]],
  ['something unknown', 99, () => {}, []],
])('the default of %s', (_, kind, write, value) => {
  expect(readAepParamDefault(definition(kind, 148, write), false)).toEqual(value);
});

// 64 bytes pass the general minimum, so the limit of each kind is what refuses them.
test.each([1, 2, 6, 10])('a definition of kind %i that is too short for its kind is refused', (kind) => {
  expect(() => readAepParamDefault(definition(kind, 64), false)).toThrow('After Effects: Truncated effect descriptor.');
});
