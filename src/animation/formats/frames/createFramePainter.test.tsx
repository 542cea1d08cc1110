/*
 * Paints a list of frames in order on a real canvas and counts the draws. A still frame must cost
 * none, yet the canvas must keep showing the right picture.
 */
import { expect, test, vi } from 'vitest';
import { createLayer, createProject } from '#animation/document';
import { keys } from '../testing/vectorScenes';
import { createFramePainter } from './createFramePainter';

test('what takes long to draw is drawn again only while something moves', async () => {
  const photo = Object.assign(document.createElement('canvas'), { width: 200, height: 200 });
  // Noise hardly compresses, so one frame's markup is long enough to fill a sheet alone. Only such
  // lone sheets are compared with the one before.
  const noise = new ImageData(crypto.getRandomValues(new Uint8ClampedArray(4 * 100 * 100)), 100);
  for (const x of [0, 100]) photo.getContext('2d')?.putImageData(noise, x, 0);
  const frame = { ...createProject(), width: 200, height: 200 };
  const image = { source: photo.toDataURL(), width: 200, height: 200 };
  const tracks = { x: keys([0, 20], [0.2, 180]) };
  const ball = createLayer('ellipse', frame, { y: 150, width: 40, height: 40, fill: '#ff0000', tracks });
  const project = { ...frame, layers: [createLayer('rectangle', frame, { width: 200, height: 200, image }), ball] };

  // As large as the project, so no edge pixels are repeated and each painted frame counts as one
  // draw.
  const canvas = Object.assign(document.createElement('canvas'), { width: 200, height: 200 });
  const context = canvas.getContext('2d');
  if (!context) throw new Error('This browser draws nothing.');
  const draw = vi.spyOn(context, 'drawImage');
  // The ball rests from 0.2 on, so 0.3 and 0.4 add no draw; going back to 0 adds the fourth.
  const times = [0, 0.1, 0.2, 0.3, 0.4, 0];
  const paint = createFramePainter(project, times);
  const seen: [drawn: number, ballOnTheRight: boolean][] = [];
  for (const index of times.keys()) {
    await paint(context, index);
    const [red, green] = context.getImageData(180, 150, 1, 1).data;
    seen.push([draw.mock.calls.length, red === 255 && green === 0]);
  }
  expect(seen).toEqual([
    [1, false],
    [2, false],
    [3, true],
    [3, true],
    [3, true],
    [4, false],
  ]);
});
