/*
 * Checks how pictures are told apart by their first bytes, named by their contents and held to
 * limits, one by one and together.
 */
import { expect, test } from 'vitest';
import { pngStart } from '#platform/testing';
import { hashImageBytes, sniffImageMime } from './imageBytes';
import { validateImageBudget, validateImageSize } from './imageLimits';

// Byte 10 is a line break, which the WebP pattern accepts only thanks to its `s` flag. 'WAVE' has
// the same frame but falls through to PNG.
test.each([
  [[0xff, 0xd8, 0xff, 0xe0], 'image/jpeg'],
  [[...'GIF89a'], 'image/gif'],
  [[...'RIFF', 0, 1, 2, 10, ...'WEBP'], 'image/webp'],
  [[...'RIFF', 0, 1, 2, 10, ...'WAVE'], 'image/png'],
  [[0xff, 0xd8], 'image/png'],
])('bytes that begin with %j are of type %s', (start, type) => {
  const bytes = Uint8Array.from(start, (each) => (typeof each === 'string' ? each.charCodeAt(0) : each));
  expect(sniffImageMime(bytes)).toBe(type);
});

test('a picture is named by its contents', () => {
  expect(hashImageBytes(Uint8Array.of(97, 98, 99))).toBe('a9993e364706816aba3e25717850c26c9cd0d89d');
});

// 8192 × 1953 is 15,998,976 pixels, and one more row passes 16 million. 4096 × 4096 is 16,777,216
// and fits only by the exception for shrunk photos.
test.each([
  [8192, 1953, true],
  [8192, 1954, false],
  [8193, 1, false],
  [4096, 4096, true],
  [4097, 4096, false],
  [0, 10, false],
])('whether a picture of %i × %i pixels fits into a design: %s', (width, height, fits) => {
  const check = () => validateImageSize(pngStart(width, height));
  if (fits) expect(check()).toEqual({ mime: 'image/png', width, height });
  else expect(check).toThrow('Уменьшите изображение до 16 Мп');
});

test('all pictures of a design together have a limit', () => {
  const photo = pngStart(4000, 3000);
  // Each photo has 12 million pixels: two stay below 32 million, three make 36.
  expect(validateImageBudget([photo], [photo])).toBe(24_000_000);
  expect(() => validateImageBudget([photo], [photo, photo])).toThrow('суммарный лимит 32 Мп');
});
