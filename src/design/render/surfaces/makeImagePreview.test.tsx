/*
 * Checks a preview's orientation and size by decoding the copy again with the drawing library.
 */
import { expect, test } from 'vitest';
import { loadDrawingLibrary } from '#platform/drawing';
import { markAsUpright } from '#platform/testing';
import { makeImagePreview } from './makeImagePreview';

test('the copy of a photo that was taken upright lies as the photo does, and is no longer than it may be', async () => {
  const canvas = new OffscreenCanvas(400, 200);
  const context = canvas.getContext('2d');
  context?.fillRect(0, 0, 400, 200);
  const photo = await canvas.convertToBlob({ type: 'image/jpeg' });
  const bytes = markAsUpright(new Uint8Array(await photo.arrayBuffer()));
  const drawing = await loadDrawingLibrary();
  const sizeOf = (file: Uint8Array) => {
    const image = drawing.MakeImageFromEncoded(file);
    const size = [image?.width(), image?.height()];
    image?.delete();
    return size;
  };
  const copy = await makeImagePreview(bytes, 128);
  // The size that is reported is the source's, not that of the smaller copy.
  expect([copy.width, copy.height]).toEqual(sizeOf(bytes));
  // Upright, the photo is 200 by 400, so the scale is 128 / 400 = 0.32, which gives 64 by 128.
  expect(sizeOf(copy.bytes)).toEqual([64, 128]);
});
