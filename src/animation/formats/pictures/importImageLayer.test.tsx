/*
 * Runs real picture files through `importImageLayer` and checks the embedded size, the place and
 * name of the new layer, the turning of photos and the refusal of unusable files.
 */
import { expect, test } from 'vitest';
import { createProject } from '#animation/document';
import { markAsUpright, pngStart } from '#platform/testing';
import { pictureFile } from '../testing/pictureFile';
import { importImageLayer } from './importImageLayer';

const project = { ...createProject(), width: 512, height: 512, duration: 3, fps: 60 };

const picture = (width: number, height: number, type = 'image/png') =>
  pictureFile('Фото.лето.png', width, height, { type });

// The picture is limited to 2048 pixels a side, the layer to 85% of the canvas: 512 × 0.85 =
// 435.2, and three quarters of that is 326.4.
test.each([
  ['a small one keeps its size', 100, 50, { width: 100, height: 50 }, { width: 100, height: 50 }],
  ['what a phone takes is made smaller', 5712, 4284, { width: 2048, height: 1536 }, { width: 435.2, height: 326.4 }],
  ['a big one is made smaller', 4000, 3000, { width: 2048, height: 1536 }, { width: 435.2, height: 326.4 }],
])('a picture fits into the project and the canvas: %s', async (_, width, height, image, layer) => {
  // Time 99 lies past the end of the 3 seconds, so the layer is expected to start on the last
  // frame, at 3 - 1/60.
  const imported = await importImageLayer(await picture(width, height, 'image/jpeg'), project, { time: 99 });
  expect(imported.image).toMatchObject({ ...image, source: expect.stringMatching(/^data:image\/jpeg;base64,/) });
  expect(imported).toMatchObject({ name: 'Фото.лето', x: 256, inPoint: 3 - 1 / 60, fill: 'none' });
  expect(imported.width).toBeCloseTo(layer.width);
  expect(imported.height).toBeCloseTo(layer.height);
});

// Sides are swapped before the limit applies: 3000 × 2000 becomes 2000 × 3000, then 2048 high and
// 2000 × 2048 / 3000 ≈ 1365 wide.
test.each([
  [60, 40, 40, 60],
  [3000, 2000, 1365, 2048],
])('a photo of %i × %i that was taken upright stands upright', async (width, height, ...size) => {
  const bytes = new Uint8Array(await (await picture(width, height, 'image/jpeg')).arrayBuffer());
  const photo = new File([markAsUpright(bytes)], 'a.jpg');
  const { image } = await importImageLayer(photo, project);
  expect([image?.width, image?.height]).toEqual(size);
});

// 8000 × 6400 is 51.2 million pixels with both sides under 8192, so only the area is at fault;
// 9000 × 10 breaks only the side limit. The first 40 bytes of a PNG still state its size, so that
// file fails later, in decoding.
test.each<[string, () => Promise<File> | File, string]>([
  ['more than 51 megapixels', () => new File([pngStart(8000, 6400)], 'a.png'), 'Исходное изображение слишком большое'],
  ['a side over 8192 pixels', () => picture(9000, 10), 'Исходное изображение слишком большое'],
  ['no picture in it', () => new File(['text'], 'a.png'), 'Выберите корректное изображение'],
  ['only a header', async () => new File([(await picture(50, 50)).slice(0, 40)], 'a.png'), 'повреждено'],
])('a file with %s is refused', async (_, file, message) => {
  await expect(importImageLayer(await file(), project)).rejects.toThrow(message);
});
