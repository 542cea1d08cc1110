/*
 * Checks exported and rendered frames by what a browser makes of them. The first two tests read
 * single pixels back, for embedded pictures, transparency and clips. The last one records in which
 * order pictures finish decoding, since a frame drawn too early could lack its artwork.
 */
import { expect, test, vi } from 'vitest';
import {
  type ClipShape,
  createLayer,
  createProject,
  type PreservedSvg,
  preservedSvgDataUrl,
} from '#animation/document';
import type { Subpath } from '#basics';
import { exportPng } from './exportPng';
import { renderFrameToCanvas } from './renderFrameToCanvas';

test('a PNG holds embedded pictures at once, and stays transparent where nothing is drawn', async () => {
  const red = Object.assign(document.createElement('canvas'), { width: 2000, height: 2000 });
  const paint = red.getContext('2d');
  if (!paint) throw new Error('The browser gives no canvas.');
  paint.fillStyle = '#ff0000';
  paint.fillRect(0, 0, 2000, 2000);
  const project = { ...createProject(), width: 64, height: 32, background: 'transparent' };
  const image = { source: red.toDataURL(), width: 2000, height: 2000 };
  // The layer covers columns 0 to 31, so column 16 must be red and column 48 empty.
  const picture = createLayer('rectangle', project, { x: 16, width: 32, height: 32, cornerRadius: 0, image });

  const png = await createImageBitmap(await exportPng({ ...project, layers: [picture] }, 0));
  const canvas = new OffscreenCanvas(64, 32).getContext('2d');
  canvas?.drawImage(png, 0, 0);
  const colorAt = (x: number) => [...(canvas?.getImageData(x, 16, 1, 1).data ?? [])];
  expect([png.width, png.height, colorAt(16), colorAt(48)]).toEqual([64, 32, [255, 0, 0, 255], [0, 0, 0, 0]]);
});

test('a clip of several shapes keeps its hole, however it is turned', async () => {
  const project = { ...createProject(), width: 100, height: 100, background: 'transparent' };
  // A square around the origin whose corners lie `side` away from it, each a quarter turn after
  // the last. Its edges come as near as side / √2.
  const box = (side: number, angle: number): Subpath => {
    const [x, y] = [side * Math.cos(angle), side * Math.sin(angle)];
    const corners = [
      [x, y],
      [-y, x],
      [-x, -y],
      [y, -x],
    ];
    return { closed: true, points: corners.map(([x, y]) => ({ x, y })) };
  };
  for (const angle of [0.3, 1, 1.6, 2]) {
    const shapes: ClipShape[] = [
      { fillRule: 'evenodd', contours: [box(45, angle), box(25, angle)] },
      { fillRule: 'nonzero', contours: [box(5, angle)] },
    ];
    const clips = [{ width: 100, height: 100, shapes }];
    const layer = createLayer('rectangle', project, { width: 100, height: 100, clips });
    const canvas = await renderFrameToCanvas({ ...project, layers: [layer] }, 0);
    const alphaAt = (x: number) => canvas.getContext('2d')?.getImageData(x, 50, 1, 1).data[3];
    // Measured from the middle, 0 lies in the small box and 11 in the hole, which reaches from 5
    // to at least 17.6. 27 lies in the ring, between 25 and at least 31.8, and 49 is beyond the
    // outer corners at 45. So the answers hold at every angle.
    expect([50, 61, 77, 99].map(alphaAt), `turned by ${angle}`).toEqual([255, 0, 255, 0]);
  }
});

test('artwork is read before the picture that shows it, also by another SVG document, which browsers may not wait for', async () => {
  const attrs = { xmlns: 'http://www.w3.org/2000/svg', viewBox: '0 0 9 9' };
  const svg: PreservedSvg = { root: { tag: 'svg', attrs, children: [] }, width: 9, height: 9 };
  const project = { ...createProject(), width: 64, height: 32 };
  const read: string[] = [];
  const decode = HTMLImageElement.prototype.decode;
  const reading = vi.spyOn(HTMLImageElement.prototype, 'decode').mockImplementation(function (this: HTMLImageElement) {
    // Noted only once decoding is done, so the list tells the order of finishing, not of starting.
    return decode.call(this).then(() => void read.push(this.src));
  });
  await exportPng({ ...project, layers: [createLayer('rectangle', project, { svg })] }, 0);
  // The prototype is shared by all images of the page, so later tests would be recorded too.
  reading.mockRestore();
  const showing = expect.stringContaining(encodeURIComponent(preservedSvgDataUrl(svg)));
  expect(read).toHaveLength(3);
  // These two are read side by side, and either may finish first; the frame itself must be last.
  expect(read.slice(0, 2)).toEqual(expect.arrayContaining([preservedSvgDataUrl(svg), showing]));
  expect(read[2]).toEqual(showing);
});
