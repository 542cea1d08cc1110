/*
 * Writes notes into a PNG of two pixels by one and reads them back, then compares the raw bytes,
 * so that a mistake made alike in writing and reading shows as well.
 */
import { expect, test } from 'vitest';
import { findPngNotes, withPngNotes } from './pngNotes';
import { readImageHeader } from './readImageHeader';

const png = Uint8Array.from(
  atob('iVBORw0KGgoAAAANSUhEUgAAAAIAAAABCAYAAAD0In+KAAAAD0lEQVR4nGNgYGD4D8UMABD7Af8CfnLVAAAAAElFTkSuQmCC'),
  (letter) => letter.charCodeAt(0),
);

test('a PNG remembers its scale and its ground, and stays one', () => {
  // The scale is written as 250,000 pixels a unit, which are the bytes 0, 3, 208, 144 below.
  const notes = { scale: 0.25, ground: [255, 128, 0] } as const;
  const noted = withPngNotes(png, notes);
  expect([findPngNotes(noted), findPngNotes(png)]).toEqual([notes, undefined]);
  // At this scale the corner is stored as -10 and 300, so rounding loses nothing.
  const placed = { ...notes, place: { x: -40, y: 1200 } };
  expect(findPngNotes(withPngNotes(png, placed))).toEqual(placed);
  expect(readImageHeader(noted)).toEqual({ mime: 'image/png', width: 2, height: 1 });
  // As another program writes both chunks.
  expect([...noted.subarray(33, -(png.length - 33))]).toEqual([
    0, 0, 0, 9, 112, 72, 89, 115, 0, 3, 208, 144, 0, 3, 208, 144, 0, 75, 53, 36, 19, 0, 0, 0, 6, 98, 75, 71, 68, 0, 255,
    0, 128, 0, 0, 210, 18, 103, 115,
  ]);
});
