/*
 * Exports small films in a real browser and compares them with what renderFrameToCanvas draws.
 * Films go as base64 to the playFile command, which gives back codec, size, frame count, duration
 * and the pictures asked for; where it gives nothing, the test skips after the checks that need no
 * player. Further tests set a byte limit, cancel in mid-work, fake a device with fewer abilities,
 * watch that the page gets its turn, and try projects beyond the limits.
 */
import { expect, test, vi } from 'vitest';
import { commands } from 'vitest/browser';
import { type AnimationProject, createEffect, createLayer, createProject } from '#animation/document';
import { bytesToBase64 } from '#basics';
import { renderFrameToCanvas } from '../frames/renderFrameToCanvas';
import { starInTheEvening } from '../testing/starInTheEvening';
import { keys } from '../testing/vectorScenes';
import { exportEncodedVideo } from '../video/exportEncodedVideo';
import { exportVideo } from './exportVideo';

/**
 * 1.1 seconds make 55 frames at the GIF's 50 FPS and 66 at 60 FPS, the counts that the table below
 * expects.
 */
const small = { width: 256, height: 160, duration: 1.1 };
const evening = starInTheEvening(small);
/** Whatever the star leaves uncovered has to be white again on the next frame. */
const withoutSky = { ...evening, background: 'none', layers: evening.layers.slice(1) };
/** Bars two pixels wide show whether a frame was stretched to the even sides that H.264 has: stretched, it differs by 16. */
const star = starInTheEvening({ ...small, width: 255, height: 159 });
/**
 * The bars start at each fourth pixel, from x = 5 to x = 5 + 59 × 4 = 241.
 */
const bars = Array.from({ length: 60 }, (_, k) =>
  createLayer('rectangle', star, { x: 5 + k * 4, width: 2, height: 60, cornerRadius: 0, fill: '#000000' }),
);
const odd = { ...star, layers: [...star.layers, ...bars] };

test.for([
  { format: 'gif', project: evening, file: { codec: 'gif', width: 256, height: 160, frameCount: 55 }, fps: 50 },
  { format: 'gif', project: withoutSky, file: { codec: 'gif', width: 256, height: 160, frameCount: 55 }, fps: 50 },
  { format: 'mp4', project: withoutSky, file: { codec: 'h264', width: 256, height: 160, frameCount: 66 }, fps: 60 },
  { format: 'mp4', project: odd, file: { codec: 'h264', width: 256, height: 160, frameCount: 66 }, fps: 60 },
  { format: 'webm', project: evening, file: { codec: 'vp9', width: 256, height: 160, frameCount: 66 }, fps: 60 },
] as const)(
  'ffmpeg plays a $format as the studio draws it: $project.width × $project.height on $project.background',
  async ({ format, project, file, fps }, { skip }) => {
    const progress: number[] = [];
    const blob = await exportVideo(project, format, (share) => progress.push(share), new AbortController().signal);
    expect(progress).toEqual(progress.toSorted((a, b) => a - b));
    expect([progress[0], progress.at(-1)]).toEqual([0, 1]);

    const frames = [0, 20, file.frameCount - 1];
    const played = await commands.playFile(bytesToBase64(new Uint8Array(await blob.arrayBuffer())), frames);
    if (!played) return skip('Needs ffmpeg.');
    expect(played).toMatchObject(file);
    expect(played.duration).toBeCloseTo(1.1, 2);
    // frame / fps is the time to draw: frame 54 of a GIF is at 1.08 s. The odd size may differ by
    // almost 5, still far below the 16 of a stretched frame.
    for (const [index, frame] of frames.entries())
      expect(await meanDifference(project, frame / fps, played.pictures[index], file)).toBeLessThan(
        project === odd ? 5 : 2,
      );
  },
);

test.for(['mp4', 'webm'] as const)('layers that move away leave nothing behind in %s', async (format, { skip }) => {
  const frame = { ...createProject(), width: 256, height: 256, fps: 20, duration: 1 };
  const meadow = createLayer('rectangle', frame, { width: 180, height: 256, cornerRadius: 0, fill: '#208040' });
  const stars = Array.from({ length: 8 }, (_, k) => {
    // Each star slides right to x = 240 within 0.8 s. The film has 20 frames, and frame 19, at
    // 0.95 s, comes when all have arrived.
    const tracks = { x: keys([0, 200 - k * 8, 'ease-in-out'], [0.8, 240]), rotation: keys([0, 0], [1, 180]) };
    return createLayer('star', frame, { y: 16 + k * 32, width: 26, height: 26, sides: 5, fill: '#ff4040', tracks });
  });
  const project = { ...frame, layers: [meadow, ...stars] };
  const film = await exportVideo(project, format, () => {}, new AbortController().signal);
  const played = await commands.playFile(bytesToBase64(new Uint8Array(await film.arrayBuffer())), [19]);
  if (!played) return skip('Needs ffmpeg.');
  const bytes = Uint8Array.from(atob(played.pictures[0]), (letter) => letter.charCodeAt(0));
  // Three bytes make a pixel, red first. Kept are the reds of columns 51 to 199, where the stars
  // have been: byte 153 is the red of pixel 51 in the first row.
  const reds = bytes.filter((_, k) => k % 3 === 0 && Math.floor(k / 3) % 256 > 50 && Math.floor(k / 3) % 256 < 200);
  // The meadow's red is 32 and the stars' is 255; values up to 61 pass as encoding loss.
  expect(Math.max(...reds)).toBeLessThan(0x20 + 30);
});

// Two seconds at 30 FPS are 60 frames. Within 60,000 bytes a film may lose frames as long as 3
// remain; within 300,000 it must keep them all.
test.for([
  { format: 'mp4', maxBytes: 60_000, fewestFrames: 3 },
  { format: 'webm', maxBytes: 60_000, fewestFrames: 3 },
  { format: 'mp4', maxBytes: 300_000, fewestFrames: 60 },
] as const)(
  'a $format in which too much moves for its encoder comes out whole in $maxBytes bytes',
  async ({ format, maxBytes, fewestFrames }, { skip }) => {
    const project = confetti(2, 2);
    const progress: number[] = [];
    const report = (share: number) => progress.push(share);
    const film = await exportEncodedVideo(project, format, report, new AbortController().signal, maxBytes);
    expect(film.size).toBeLessThanOrEqual(maxBytes);
    expect(progress).toEqual(progress.toSorted((a, b) => a - b));
    const played = await commands.playFile(bytesToBase64(new Uint8Array(await film.arrayBuffer())), [1]);
    if (!played) return skip('Needs ffmpeg.');
    // Lost frames must not shorten the film.
    expect(played.duration).toBeCloseTo(2, 2);
    expect(played.frameCount).toBeGreaterThanOrEqual(fewestFrames);
  },
);

test.for(['mp4', 'webm'] as const)(
  'a lively beginning takes no frames from a %s that fits',
  async (format, { skip }) => {
    const report = vi.fn();
    // Five seconds at 30 FPS are 150 frames, and the stars are gone after the first second. The
    // costly start must not thin out the frames, since the quiet rest makes up for it.
    const film = await exportEncodedVideo(confetti(5, 1), format, report, new AbortController().signal, 400_000);
    expect(film.size).toBeLessThanOrEqual(400_000);
    // The second argument of a report is a warning, and a film that fits must give none.
    expect(report.mock.calls.every(([, note]) => note === undefined)).toBe(true);
    const played = await commands.playFile(bytesToBase64(new Uint8Array(await film.arrayBuffer())), [1]);
    if (!played) return skip('Needs ffmpeg.');
    expect(played.frameCount).toBe(150);
  },
);

test.each(['gif', 'mp4', 'webm'] as const)('a cancelled %s ends at once and without a file', async (format) => {
  const stop = new AbortController();
  let cancelledAt = 0;
  const work = exportVideo(
    evening,
    format,
    (share) => {
      // Stops at the first report of 0.2 or more and ignores later ones, so cancelledAt keeps that
      // share.
      if (share < 0.2 || stop.signal.aborted) return;
      cancelledAt = share;
      stop.abort();
    },
    stop.signal,
  );
  await expect(work).rejects.toMatchObject({ name: 'AbortError', message: 'Экспорт отменён' });
  // Holds only if reports come in small steps: one that jumped from 0.19 to 0.3 would fail here.
  expect(cancelledAt).toBeLessThan(0.25);
});

test('a device that encodes no tiny pictures still exports a film', async () => {
  // Bound before the spy takes its place; the fake would otherwise call itself.
  const isSupported = VideoEncoder.isConfigSupported.bind(VideoEncoder);
  const asking = vi
    .spyOn(VideoEncoder, 'isConfigSupported')
    .mockImplementation(async (config) => (config.width < 128 ? { supported: false, config } : isSupported(config)));
  const project = starInTheEvening({ ...small, duration: 0.1 });
  const film = exportVideo(project, 'webm', () => {}, new AbortController().signal).finally(() => asking.mockRestore());
  expect((await film).size).toBeGreaterThan(0);
});

test('the page can go on after every few frames of a film, however long they take to draw', async () => {
  const large = starInTheEvening({ width: 1920, height: 1080, duration: 0.6 });
  const project = { ...large, layers: large.layers.map((layer) => ({ ...layer, effects: [createEffect('blur')] })) };
  const stop = new AbortController();
  const { port1, port2 } = new MessageChannel();
  let inOneGo = 0;
  // A message arrives when the page gets a turn, so it resets the count. The timer and the port
  // then ask for the next turn, until stop is aborted.
  port1.onmessage = () => {
    inOneGo = 0;
    if (!stop.signal.aborted) setTimeout(() => port2.postMessage(null));
  };
  port2.postMessage(null);
  let most = 0;
  // Each progress report counts as a frame; most keeps the longest run of them between two turns
  // of the page.
  const countFrame = () => {
    inOneGo++;
    most = Math.max(most, inOneGo);
  };
  // Aborting here ends the exchange of messages, which would otherwise go on during later tests.
  await exportVideo(project, 'webm', countFrame, stop.signal).finally(() => stop.abort());
  expect(most).toBeLessThanOrEqual(4);
});

test.each([
  ['4096 × 2161', { width: 4096, height: 2161 }, 'до 4096 × 2160'],
  ['of 180.01 seconds', { duration: 180.01 }, 'до 180 секунд'],
  ['at 61 FPS', { fps: 61 }, '1–60 FPS'],
])('a project %s is refused before the work starts', async (_, frame, reason) => {
  // exportVideo checks the limits before its first report, so even a share of 0 would fail the
  // test.
  const report = () => expect.unreachable();
  await expect(exportVideo({ ...evening, ...frame }, 'gif', report, new AbortController().signal)).rejects.toThrow(
    reason,
  );
});

/** Many turning stars, more than most encoders can take, which are gone after the first seconds. */
function confetti(duration: number, seconds: number): AnimationProject {
  const frame = { ...createProject(), width: 256, height: 160, fps: 30, duration };
  const layers = Array.from({ length: 150 }, (_, k) => {
    // The remainders scatter the stars without chance, so each run gets the same film. Star 6
    // starts at 282 - 256 = 26 and ends at 546 - 512 = 34.
    const tracks = {
      x: keys([0, (k * 47) % 256], [seconds, (k * 91) % 256]),
      rotation: keys([0, k], [seconds, 400 + k * 7]),
    };
    // Keeps the number within six hex digits and pads short ones: star 0 gets #000000, and star 3
    // wraps round to #5e6314.
    const fill = `#${((k * 7_654_321) % 0xffffff).toString(16).padStart(6, '0')}`;
    return createLayer('star', frame, { y: (k * 29) % 160, width: 40, height: 40, fill, outPoint: seconds, tracks });
  });
  return { ...frame, layers };
}

/** The mean difference of all pixels and colours, from 0 to 255. */
async function meanDifference(
  project: AnimationProject,
  time: number,
  picture: string,
  size: { width: number; height: number },
): Promise<number> {
  const canvas = Object.assign(document.createElement('canvas'), { width: size.width, height: size.height });
  const context = canvas.getContext('2d');
  if (!context) throw new Error('The browser gives no canvas.');
  // The played picture has no alpha, so a project without a background is compared over white.
  context.fillStyle = '#ffffff';
  context.fillRect(0, 0, size.width, size.height);
  const frame = await renderFrameToCanvas(project, time, true);
  // Stretched to the file's even size, this fills the last column and row, which an odd frame
  // leaves bare. The second drawing then puts the unscaled pixels on top: 255 × 159 of 256 × 160.
  context.drawImage(frame, 0, 0, size.width, size.height);
  context.drawImage(frame, 0, 0);
  const own = context.getImageData(0, 0, size.width, size.height).data;
  const played = Uint8Array.from(atob(picture), (letter) => letter.charCodeAt(0));
  // The picture has three bytes a pixel, the canvas four: byte 7 is the green of pixel 2, at index
  // 9 on the canvas.
  const sum = played.reduce((total, value, k) => total + Math.abs(value - own[Math.floor(k / 3) * 4 + (k % 3)]), 0);
  return sum / played.length;
}
