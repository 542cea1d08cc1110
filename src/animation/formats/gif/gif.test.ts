/*
 * Tests the GIF export from its timing to its bytes: how long the frames last, that unchanged
 * pixels cost next to nothing, when a smaller size is advised, and how the worker's side answers.
 * The last test encodes drawn animations both here and with ffmpeg, then compares file size and
 * the error after decoding.
 */
import { execFileSync, spawnSync } from 'node:child_process';
import { expect, test } from 'vitest';
import { createGifEncoder } from './encoder/createGifEncoder';
import { fittingSize } from './fittingSize';
import { gifFrames } from './gifFrames';
import { createGifAnswers } from './worker/createGifAnswers';

// Delays come from rounded hundredths: at 30 FPS the starts 0, 3, 7 and 10 give 30, 40 and 30 ms.
// At 24 FPS a 25th frame would start at 100 and end at 101, so the 24th lasts from 96 to 101
// instead, which is 50 ms.
test.each([
  ['1 s at 30 FPS', { duration: 1, fps: 30 }, 30, [30, 40, 30, 30, 40, 30], 1000],
  ['3 s at 60 FPS, which no browser shows', { duration: 3, fps: 60 }, 150, [20, 20, 20], 3000],
  ['1.1 s at 60 FPS, without a surplus frame', { duration: 1.1, fps: 60 }, 55, [20, 20, 20], 1100],
  ['1.01 s at 24 FPS, whose last frame would be too short', { duration: 1.01, fps: 24 }, 24, [40, 40, 50], 1010],
  ['2.55 s at 60 FPS, with an odd hundredth', { duration: 2.55, fps: 60 }, 127, [20, 20, 20], 2550],
])('the frames of a GIF of %s last as long as the project', (_, project, count, delays, duration) => {
  const frames = gifFrames(project);
  expect(frames).toHaveLength(count);
  expect(frames.slice(0, delays.length).map(({ delay }) => delay)).toEqual(delays);
  expect(frames.reduce((sum, { delay }) => sum + delay, 0)).toBe(duration);
  expect(Math.min(...frames.map(({ delay }) => delay))).toBeGreaterThanOrEqual(20);
});

test('a frame holds only what it changes', () => {
  const encoder = createGifEncoder();
  // The multiplier is odd, so the lowest 24 bits differ for all 40,000 pixels. That is far more
  // than 256 colours, and storing the picture again would take much more than 40 bytes.
  const picture = Uint32Array.from({ length: 200 * 200 }, (_, k) => 0xff000000 | Math.imul(k, 2654435761));
  encoder.addFrame(picture, 200, 200, 20);
  const first = encoder.size;
  encoder.addFrame(picture.slice(), 200, 200, 20);
  expect(encoder.size - first).toBeLessThan(40);
  const second = encoder.size;
  // One pixel, at column 100 of row 100, turns red.
  encoder.addFrame(picture.with(20_100, 0xff0000ff), 200, 200, 20);
  expect(encoder.size - second).toBeLessThan(40);
});

const mb = 1024 * 1024;
/** A photo of a machine, and what it changes in each of ten places, the first of which stand still. */
const photo = { half: 0.274 * mb, quarter: 0.078 * mb };
/**
 * Ten changes, of which the first `place` are empty and the others as large as a whole photo.
 */
const movesFrom = (place: number) =>
  Array.from({ length: 10 }, (_, k) => (k < place ? { half: 0, quarter: 0 } : photo));
// In the first case 150 photos take 41.1 MB at half size, and doubling the sides multiplies that
// by 3.5. The advised 85 % of 64 MB is 1.32 times 41.1 MB, so the scale is 0.5 × √1.32 = 0.575,
// which makes 1920 into 1104.
test.each([
  // In whole it takes 150 MB, and 50 MB in the advised size.
  ['that moves all the time', movesFrom(0), { width: 1104, height: 621 }],
  ['that moves at the end', movesFrom(6), undefined],
  ['that gives way to another one', [...movesFrom(10).slice(1), { half: 5 * mb, quarter: 2 * mb }], undefined],
])('whether a GIF of a photo %s fits, and in which size, a few of its frames tell', (_, changes, size) => {
  // The third case fits only because the largest change is left out: the nine others are empty,
  // whereas 5 MB in one place of ten would count as 0.5 MB for each of 149 frames.
  expect(fittingSize({ width: 1920, height: 1080 }, 150, photo, changes)).toEqual(size);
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
  expect(answer(frame(2000))).toEqual({ size: expect.any(Number) });
  expect(answer(frame(100))).toEqual({ error: 'GIF превышает 64 МБ. Уменьшите размер или длительность проекта.' });
  // The size is checked after a frame has been added, so the encoder still holds the refused one
  // and can end the file.
  const reply = answer({ type: 'finish' });
  const file = 'buffer' in reply ? new Uint8Array(reply.buffer) : new Uint8Array();
  expect(String.fromCharCode(...file.subarray(0, 6))).toBe('GIF89a');
  // The byte that ends every GIF.
  expect(file.at(-1)).toBe(0x3b);
});

// Without ffmpeg the status is null, which skips these too. The last column is how many times the
// size of ffmpeg's file the own one has to stay below.
test.skipIf(spawnSync('ffmpeg', ['-version']).status !== 0).each([
  ['a ball before a rainbow', ballBeforeRainbow, 20, '', 1],
  ['balls that fade and move', fadingBalls, 60, '=dither=none:diff_mode=rectangle', 1.1],
])('a GIF of %s is hardly ever larger than one of ffmpeg, and more alike', (_, draw, count, options, most) => {
  const frames = Array.from({ length: count }, (_, time) => draw(time));
  const source = Buffer.concat(frames.map(({ buffer }) => new Uint8Array(buffer)));
  const encoder = createGifEncoder();
  for (const frame of frames) encoder.addFrame(frame, side, side, 20);
  const own = encoder.finish();
  const raw = ['-f', 'rawvideo', '-pix_fmt', 'rgba', '-s', `${side}x${side}`, '-r', '50'];
  // palettegen reads the whole film to make one palette, so the stream is split and its second
  // copy waits to be painted.
  const palettes = `split[a][b];[a]palettegen[p];[b][p]paletteuse${options}`;
  const theirs = ffmpeg(source, [...raw, '-i', '-', '-vf', palettes, '-f', 'gif', '-']);
  // Decodes a GIF to raw RGBA and sums the squared differences from the source byte by byte, so
  // both must have the same size and number of frames.
  const errorOf = (gif: Uint8Array) =>
    ffmpeg(gif, ['-f', 'gif', '-i', 'cache:pipe:0', '-f', 'rawvideo', '-pix_fmt', 'rgba', '-']).reduce(
      (sum, value, k) => sum + (value - source[k]) ** 2,
      0,
    );
  expect(own.length).toBeLessThan(theirs.length * most);
  expect(errorOf(own)).toBeLessThan(errorOf(theirs));
});

const side = 128;

/** A soft-edged ball that rolls before more colours than a GIF can hold. */
function ballBeforeRainbow(time: number): Uint32Array<ArrayBuffer> {
  return Uint32Array.from({ length: side * side }, (_, k) => {
    const [x, y] = [k % side, Math.floor(k / side)];
    // Full up to 19 pixels from the centre and gone at 20; the centre moves 3 pixels to the right
    // with each frame.
    const cover = Math.min(1, Math.max(0, 20 - Math.hypot(x - 30 - time * 3, y - 64)));
    // Red follows the column and green the row, so each uncovered pixel has a colour of its own.
    const [red, green, blue] = [x * 2, y * 2, 255 - x - y].map((value) =>
      Math.round(value * (1 - cover) + 240 * cover),
    );
    return (0xff000000 | (Math.max(0, blue) << 16) | (green << 8) | red) >>> 0;
  });
}

/** Two flat balls with soft edges, on white. */
function fadingBalls(time: number): Uint32Array<ArrayBuffer> {
  return Uint32Array.from({ length: side * side }, (_, k) => {
    const [x, y] = [k % side, Math.floor(k / side)];
    // Cover grows from 1/61 in the first frame to 60/61 in the sixtieth.
    const coverOf = (centerX: number, centerY: number) =>
      (Math.min(1, Math.max(0, 28 - Math.hypot(x - centerX, y - centerY))) * (time + 1)) / 61;
    const [first, second] = [coverOf(30 + time, 50), coverOf(80, 100 - time)];
    // The second ball is laid over what the first one left, so their order matters where they
    // meet.
    const mixed = [255, 255, 255].map((white, channel) => {
      const below = white + ([85, 104, 255][channel] - white) * first;
      return Math.round(below + ([255, 90, 54][channel] - below) * second);
    });
    return (0xff000000 | (mixed[2] << 16) | (mixed[1] << 8) | mixed[0]) >>> 0;
  });
}

/**
 * Sixty decoded frames are 60 × 128 × 128 × 4 bytes, almost 4 MB, which is more than Node's usual
 * maxBuffer of 1 MB lets through.
 */
function ffmpeg(input: Uint8Array, options: string[]): Buffer {
  return execFileSync('ffmpeg', ['-v', 'fatal', ...options], { input, maxBuffer: 2 ** 28 });
}
