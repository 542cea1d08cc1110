import { expect, test } from 'vitest';
import { createLayer, createProject } from '#animation/document';
import { exportPng } from './exportPng';

test('a PNG holds embedded pictures at once, and stays transparent where nothing is drawn', async () => {
  const red = Object.assign(document.createElement('canvas'), { width: 2000, height: 2000 });
  const paint = red.getContext('2d');
  if (!paint) throw new Error('The browser gives no canvas.');
  paint.fillStyle = '#ff0000';
  paint.fillRect(0, 0, 2000, 2000);
  const project = { ...createProject(), width: 64, height: 32, background: 'transparent' };
  const image = { source: red.toDataURL(), width: 2000, height: 2000 };
  const picture = createLayer('rectangle', project, { x: 16, width: 32, height: 32, cornerRadius: 0, image });

  const png = await createImageBitmap(await exportPng({ ...project, layers: [picture] }, 0));
  const canvas = new OffscreenCanvas(64, 32).getContext('2d');
  canvas?.drawImage(png, 0, 0);
  const colorAt = (x: number) => [...(canvas?.getImageData(x, 16, 1, 1).data ?? [])];
  expect([png.width, png.height, colorAt(16), colorAt(48)]).toEqual([64, 32, [255, 0, 0, 255], [0, 0, 0, 0]]);
});
