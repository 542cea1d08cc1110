/*
 * Feeds pictures of 5 by 3 pixels to `readImageHeader`, then broken ones that it has to refuse
 * with the right message. PNG and WebP come as base64, while JPEGs are put together from segments,
 * because their size has to be searched for behind other parts.
 */
import { expect, test } from 'vitest';
import { readImageHeader } from './readImageHeader';

const bytesOf = (base64: string) => new Uint8Array(Buffer.from(base64, 'base64'));
/**
 * The zeros behind keep even the shortest case above the 12 bytes that the reader asks for, so
 * that the segments decide.
 */
const jpeg = (...segments: number[]) => new Uint8Array([0xff, 0xd8, ...segments, ...Array(12).fill(0)]);
/**
 * A length of 11, 8 bits a channel, then height 3 before width 5. Equal sides would hide a swap.
 */
const frame = [0xff, 0xc2, 0, 11, 8, 0, 3, 0, 5, 1, 1, 0x11, 0];

/** As encoders wrote them. */
const lossyWebp = 'UklGRjIAAABXRUJQVlA4ICYAAABwAQCdASoFAAMADMDOJaACdAFAAAD+3FHSXS5Df6u/O36ntgAAAA==';
const extendedWebp =
  'UklGRlYAAABXRUJQVlA4WAoAAAAQAAAABAAAAgAAQUxQSAoAAAABB1DAiAhERP8DVlA4ICYAAABwAQCdASoFAAMADMDOJaACdAFAAAD+3FHSXS5Df6u/O36ntgAAAA==';
const animatedWebp =
  'UklGRq4AAABXRUJQVlA4WAoAAAACAAAABAAAAgAAQU5JTQYAAAD/////AABBTk1GPgAAAAAAAAAAAAQAAAIAAGQAAAJWUDggJgAAAHABAJ0BKgUAAwAMwM4loAJ0AUAAAP7cUdJdLkN/q787fqe2AAAAQU5NRjwAAAAAAAAAAAAEAAACAABkAAAAVlA4ICQAAAB0AQCdASoFAAMAAADOJaACdAF1AAD+6Wkfq787fqe85coAAAA=';
/**
 * Exactly 33 bytes, the signature and the header chunk: the least that is read as a PNG.
 */
const pngStart = 'iVBORw0KGgoAAAANSUhEUgAAAAUAAAADCAMAAABs6DXK';

test.each([
  ['a PNG', 'png', bytesOf(pngStart)],
  ['a lossy WebP', 'webp', bytesOf(lossyWebp)],
  ['a lossless WebP', 'webp', bytesOf('UklGRhwAAABXRUJQVlA4TA8AAAAvBIAAAAcQ/Y/+ByKi/wEA')],
  ['a WebP with transparency', 'webp', bytesOf(extendedWebp)],
  ['a progressive JPEG', 'jpeg', jpeg(...frame)],
  [
    'a JPEG with a table, fill bytes and a marker alone first',
    'jpeg',
    jpeg(0xff, 0xc4, 0, 3, 0, 0xff, 1, 0xff, ...frame),
  ],
])('%s tells its size', (_, format, bytes) => {
  expect(readImageHeader(bytes)).toEqual({ mime: `image/${format}`, width: 5, height: 3 });
});

const invalid = 'Выберите корректное изображение PNG, JPEG или WebP.';

// One JPEG has a good frame behind the start of a scan, where the search has already ended.
// Another states a segment of 65,535 bytes.
test.each([
  ['no bytes', new Uint8Array(), invalid],
  ['a PNG cut off in its header', bytesOf(pngStart).slice(0, 32), invalid],
  ['a WebP shorter than it says', bytesOf(lossyWebp).slice(0, -1), invalid],
  ['an animated WebP', bytesOf(animatedWebp), 'Анимированный WebP не поддерживается. Выберите статичное изображение.'],
  ['a JPEG without a frame', jpeg(0xff, 0xda, ...frame), invalid],
  ['a JPEG whose segment leaves the file', jpeg(0xff, 0xe0, 0xff, 0xff), invalid],
  ['a JPEG of fill bytes alone', new Uint8Array(99).fill(0xff).with(1, 0xd8), invalid],
])('%s is refused', (_, bytes, message) => expect(() => readImageHeader(bytes)).toThrow(message));

test('bytes may be a part of a larger buffer', () => {
  // A WebP must be as long as it says, so a reader that took the whole buffer would refuse this
  // one.
  const whole = new Uint8Array([1, 2, 3, ...bytesOf(lossyWebp), 4]);
  expect(readImageHeader(whole.subarray(3, -1)).width).toBe(5);
});
