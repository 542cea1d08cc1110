import { expect, test } from 'vitest';
import { createGifAnswers } from './createGifAnswers';
import { createGifEncoder } from './encoder/createGifEncoder';
import { gifFrames } from './gifFrames';

test.each([
  ['1 s at 30 FPS', { duration: 1, fps: 30 }, 30, [30, 40, 30, 30, 40, 30], 1000],
  ['3 s at 60 FPS, which no browser shows', { duration: 3, fps: 60 }, 150, [20, 20, 20], 3000],
  ['1.1 s at 60 FPS, without a surplus frame', { duration: 1.1, fps: 60 }, 55, [20, 20, 20], 1100],
  ['1.01 s at 24 FPS, with a short last frame', { duration: 1.01, fps: 24 }, 25, [40, 40, 50], 1010],
])('the frames of a GIF of %s last as long as the project', (_, project, count, delays, duration) => {
  const frames = gifFrames(project);
  expect(frames).toHaveLength(count);
  expect(frames.slice(0, delays.length).map(({ delay }) => delay)).toEqual(delays);
  expect(frames.reduce((sum, { delay }) => sum + delay, 0)).toBe(duration);
});

test('a frame holds only what it changes', () => {
  const encoder = createGifEncoder();
  const picture = Uint32Array.from({ length: 200 * 200 }, (_, k) => 0xff000000 | Math.imul(k, 2654435761));
  encoder.addFrame(picture, 200, 200, 20);
  const first = encoder.size;
  encoder.addFrame(picture.slice(), 200, 200, 20);
  expect(encoder.size - first).toBeLessThan(40);
  const second = encoder.size;
  encoder.addFrame(picture.with(20_100, 0xff0000ff), 200, 200, 20);
  expect(encoder.size - second).toBeLessThan(40);
});

test('the worker answers a ping, frames within the size and the end of the file', () => {
  const answer = createGifAnswers();
  const frame = (maxBytes: number) =>
    ({
      type: 'frame',
      pixels: new Uint32Array(100).fill(0xff336699).buffer,
      width: 10,
      height: 10,
      delay: 20,
      maxBytes,
    }) as const;
  expect(answer({ type: 'ping' })).toEqual({ ready: true });
  expect(answer(frame(2000))).toEqual({ ready: true });
  expect(answer(frame(100))).toEqual({ error: 'GIF превышает 64 МБ. Уменьшите размер или длительность проекта.' });
  const reply = answer({ type: 'finish' });
  const file = 'buffer' in reply ? new Uint8Array(reply.buffer) : new Uint8Array();
  expect(String.fromCharCode(...file.subarray(0, 6))).toBe('GIF89a');
  expect(file.at(-1)).toBe(0x3b);
});
