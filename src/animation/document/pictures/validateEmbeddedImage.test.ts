/*
 * Tests which picture records are refused and with what message, when a picture is decoded again,
 * and that a size far behind the start of a JPEG is still found.
 */
import { expect, test, vi } from 'vitest';
import { pngOfSize } from '../testing/pngOfSize';
import { validateEmbeddedImage } from './validateEmbeddedImage';

const source = pngOfSize(100, 99);
/**
 * The 1 × 1 size passes the check of the record, so a refusal has to come from reading the URL.
 */
const png = (base64: string) => ({ source: `data:image/png;base64,${base64}`, width: 1, height: 1 });
const invalid = 'Выберите корректное изображение PNG, JPEG или WebP.';

// The last two rows lie on either side of the URL limit of 2,796,236 characters: with the 22 of
// the prefix they have 2,796,230 and 2,796,242. The first is refused by its byte count, 2,097,156,
// which is 4 too many.
test.each([
  ['nothing', null, invalid],
  ['another height than its data', { source, width: 100, height: 100 }, invalid],
  ['another type than its data', { source: source.replace('png', 'jpeg'), width: 100, height: 99 }, invalid],
  ['a type that may hold scripts', { source: 'data:image/svg+xml;base64,AAAA', width: 1, height: 1 }, invalid],
  ['an address', { source: 'https://example.com/a.png', width: 1, height: 1 }, invalid],
  ['a side of 2049 pixels', { source: pngOfSize(2049, 10), width: 2049, height: 10 }, invalid],
  ['a field more', { source, width: 100, height: 99, name: 'a' }, invalid],
  ['5 characters of Base64', png('AAAAA'), invalid],
  ['"=" in the middle', png('AA==AAAA'), invalid],
  ['no data', png(''), invalid],
  ['a little more than 2 MiB', png('A'.repeat(2_796_208)), 'Изображение превышает 2 МБ.'],
  ['much more', png('A'.repeat(2_796_220)), 'Изображение превышает 2 МБ. Импортируйте уменьшенный файл.'],
])('a picture with %s is refused', (_, image, message) => {
  // An error object compares the whole message; a plain string would let the short size message
  // match the longer one.
  expect(() => validateEmbeddedImage(image)).toThrow(new Error(message));
});

test('a picture is decoded once for its record, and again when the record has other data', () => {
  const decode = vi.spyOn(globalThis, 'atob');
  const image = { source, width: 100, height: 99 };
  expect([validateEmbeddedImage(image), validateEmbeddedImage(image)]).toEqual([33, 33]);
  expect(decode).toHaveBeenCalledOnce();
  image.width = 101;
  expect(() => validateEmbeddedImage(image)).toThrow(invalid);
});

test('a photo may tell its size behind much else', () => {
  // These 65,537 bytes exceed the 12,288 that the first 16,384 characters hold, so the whole
  // picture must be decoded.
  const segment = [0xff, 0xe1, 0xff, 0xff, ...Array(0xffff - 2).fill(0)];
  const bytes = [0xff, 0xd8, ...segment, 0xff, 0xc2, 0, 11, 8, 0, 3, 0, 5, 1, 1, 0x11, 0, 0, 0];
  const photo = { source: `data:image/jpeg;base64,${Buffer.from(bytes).toString('base64')}`, width: 5, height: 3 };
  expect(validateEmbeddedImage(photo)).toBe(bytes.length);
});
