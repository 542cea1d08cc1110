/*
 * Runs whole imports on real films and generated pictures, and reads the frames back from the
 * resulting composition. Most checks compare greys, because each frame of the main film has its
 * own and a lost, doubled or misplaced frame shows at once. The rest covers the limits of layers
 * and bytes, the rate that `importVideo` chooses, refusals and cancelling.
 */
import { afterEach, expect, test, vi } from 'vitest';
import {
  type AnimationProject,
  createComposition,
  createLayer,
  createProject,
  parseProjectFile,
  projectSize,
} from '#animation/document';
import { pictureFile } from '../testing/pictureFile';
import { importClip } from './importClip';
import { importVideo } from './importVideo';

const project = { ...createProject(), width: 512, height: 512, duration: 3, fps: 60 };

/**
 * Of 200 layers, 191 are taken and one goes to the clip's instance, which leaves room for 8
 * frames.
 */
const crowded = { ...project, layers: Array.from({ length: 191 }, () => createLayer('ellipse', project)) };

// Otherwise a replaced `Worker` or `VideoDecoder` would reach the following tests.
afterEach(() => vi.unstubAllGlobals());

/**
 * The view and the whole project are the same here, so the main composition is the edited one.
 */
const read = (files: File[], fps: number, target: AnimationProject = project, signal?: AbortSignal) =>
  importClip(files, { view: target, project: target, time: 0, fps, ...(signal && { signal }) });

/** A second of ten frames, each a little lighter than the one before. */
const video = () => fetchVideo(new URL('./testing/tenGreys.mp4', import.meta.url));

/**
 * The capital extension also checks that the title is cut properly: the composition has to be
 * called "Рендер".
 */
async function fetchVideo(url: URL): Promise<File> {
  return new File([await (await fetch(url)).blob()], 'Рендер.MP4');
}

const picture = (name: string, grey: number) => pictureFile(name, 32, 16, { color: `rgb(${grey} ${grey} ${grey})` });

/** How light each frame of the clip is, 0 to 255. */
async function greysOf(view: AnimationProject): Promise<number[]> {
  // In a grey all three channels are equal, so red is enough.
  return (await colorsOf(view)).map(([red]) => red);
}

/** The upper left pixel of each frame. */
async function colorsOf({ compositions = [] }: AnimationProject): Promise<number[][]> {
  return Promise.all(
    compositions[0].layers.map(async ({ image }) => {
      // The source is a data URL, which `fetch` can read like any address.
      const bitmap = await createImageBitmap(await (await fetch(image?.source ?? '')).blob());
      const context = new OffscreenCanvas(1, 1).getContext('2d');
      // The canvas is one pixel large, so only the upper left pixel of the unscaled picture lands
      // on it.
      context?.drawImage(bitmap, 0, 0);
      return [...(context?.getImageData(0, 0, 1, 1).data ?? [])];
    }),
  );
}

/**
 * A worker whose script doesn't exist: it can be constructed, but it reports an error instead of
 * ever answering.
 */
class MissingWorker extends Worker {
  constructor() {
    super('/missing.js', { type: 'module' });
  }
}

test.each([
  // The first of all, as long as no worker is there; the next ones start again.
  ['the page alone, where no worker starts', () => vi.stubGlobal('Worker', MissingWorker)],
  ['the device’s decoder', () => {}],
  ['the browser’s player alone', () => vi.stubGlobal('VideoDecoder', undefined)],
])('a video gives each of its frames once, with %s', async (_, prepare) => {
  // Has to come before the import, which would otherwise find the real globals.
  prepare();
  const view = await read([await video()], 10);
  // The result is dropped: this step only has to get through without throwing.
  parseProjectFile(JSON.stringify(view));
  expect(view.compositions?.[0]).toMatchObject({ name: 'Рендер', width: 640, height: 320, fps: 10, duration: 1 });
  // Turns a grey back into the number of its frame: 16 gives (13.7 + 6) / 20 ≈ 1, and 40 gives
  // (34.4 + 6) / 20 ≈ 2. Neighbours are about 23 greys apart, so rounding absorbs small
  // differences between decoders.
  const frames = (await greysOf(view)).map((grey) => Math.round(((grey * 219) / 255 + 6) / 20));
  expect(frames).toEqual([1, 2, 3, 4, 5, 6, 7, 8, 9, 10]);
});

test('what was cut off the beginning of a film stays off, although its file still has it', async () => {
  const cut = await fetchVideo(new URL('./testing/lastFiveGreys.mp4', import.meta.url));
  // Exactly the last five of the ten frames, with no earlier one before them.
  expect(await greysOf(await read([cut], 10))).toEqual((await greysOf(await read([await video()], 10))).slice(5));
});

test('a film whose file rounds its times to milliseconds has no frame more than it shows', async () => {
  const film = await fetchVideo(new URL('./testing/sixtyOneFrames.webm', import.meta.url));
  expect((await read([film], 24)).compositions?.[0].layers).toHaveLength(61);
});

test('a small video that doesn’t say how its colours are meant has those that players show', async () => {
  const view = await read([await fetchVideo(new URL('./testing/redWithoutMarks.mp4', import.meta.url))], 10);
  for (const [red, green, blue] of await colorsOf(view)) {
    // Compression shifts colours a little, hence the tolerance of less than 4 levels.
    expect(Math.abs(red - 230)).toBeLessThan(4);
    expect(Math.max(Math.abs(green - 30), Math.abs(blue - 30))).toBeLessThan(4);
  }
});

test('a video whose end was cut off comes in with the frames that are there', async () => {
  const whole = await video();
  // Lacks its last 60 bytes, so some frames at the end can't be read.
  const view = await read([new File([whole.slice(0, whole.size - 60)], 'a.mp4')], 10);
  const greys = await greysOf(view);
  expect(greys.length).toBeGreaterThan(3);
  expect(greys.length).toBeLessThan(10);
  // What did come in must be the beginning of the whole film, without gaps.
  expect(greys).toEqual((await greysOf(await read([whole], 10))).slice(0, greys.length));
});

test('a video takes the highest rate at which it fits', async () => {
  const notify = vi.fn();
  const view = await importVideo(await video(), { view: crowded, project: crowded, time: 0 }, notify);
  // Ten frames in one second don't fit into 8 layers, but floor(10 × 8 / 10) = 8 frames a second
  // do.
  expect(view.compositions?.[0]).toMatchObject({ fps: 8, duration: 1 });
  expect(notify).toHaveBeenCalledExactlyOnceWith('Частота видео снижена до 8 fps, чтобы оно поместилось.');
});

test('a video that nobody chose a rate for comes in at its own', async () => {
  const film = await fetchVideo(new URL('./testing/nineAtThirty.mp4', import.meta.url));
  const view = await importVideo(film, { view: project, project, time: 0 }, () => {});
  expect(view.compositions?.[0]).toMatchObject({ fps: 30, layers: { length: 9 } });
});

test('whoever brings in a transparent video reads that it isn’t any more', async () => {
  const notify = vi.fn();
  const film = await fetchVideo(new URL('./testing/halfRed.webm', import.meta.url));
  await importVideo(film, { view: project, project, time: 0 }, notify);
  expect(notify).toHaveBeenCalledExactlyOnceWith('Прозрачность видео не переносится: её заменяет чёрный цвет.');
});

test('a video that would fit but for the other layers asks to delete these', async () => {
  // With 198 layers only one frame would fit, which means less than one frame a second. In an
  // otherwise empty project the film would fit, so the advice is to delete layers, not to lower
  // the rate.
  const full = { ...project, layers: Array.from({ length: 198 }, () => createLayer('ellipse', project)) };
  const film = await fetchVideo(new URL('./testing/sixtyOneFrames.webm', import.meta.url));
  const reading = importVideo(film, { view: full, project: full, time: 0 }, () => {});
  await expect(reading).rejects.toThrow('Удалите лишние слои.');
});

test('groups that nothing shows any more leave room for a clip', async () => {
  // The group holds 191 layers, but no layer shows it, so these don't count against the clip.
  const compositions = [{ ...createComposition(project, 'Группа 1'), layers: crowded.layers }];
  expect((await read([await video()], 10, { ...project, compositions })).layers).toHaveLength(1);
});

test('a clip that just doesn’t fit with the layers of its frames is refused, and what fits can be saved', async () => {
  const files = [await picture('1.png', 10), await picture('2.png', 20)];
  // The bytes still free after the import. Each "x" in the title adds exactly one, so the limit
  // can be met to the byte.
  const room = 8_000_000 - projectSize(await read(files, 12));
  const full = (title: number) => ({ ...project, title: project.title + 'x'.repeat(title) });
  expect(projectSize(await read(files, 12, full(room)))).toBe(8_000_000);
  // One byte too many makes slightly less than 2 of the 2 frames fit, and 12 fps times that share
  // rounds down to 11.
  await expect(read(files, 12, full(room + 1))).rejects.toMatchObject({ fittingFps: 11 });
});

test('numbered pictures come in the order of their numbers', async () => {
  const files = [await picture('f10.png', 200), await picture('f2.png', 100), await picture('f1.png', 50)];
  // Compared as plain text, f10 would come before f2, giving 50, 200, 100.
  expect(await greysOf(await read(files, 12))).toEqual([50, 100, 200]);
});

// The imports are wrapped in functions, so that each starts only in its own test and no rejection
// goes unhandled before.
test.each<[string, () => Promise<AnimationProject>, string]>([
  [
    'more frames than layers that are left',
    async () => read([await video()], 10, crowded),
    'Кадров в клипе: 10, а поместится 8.',
  ],
  [
    'a video that ends too early',
    async () => read([new File([(await video()).slice(0, 400)], 'a.mp4')], 10),
    'Не удалось прочитать видео',
  ],
  [
    'a sound',
    async () => read([new File(['ID3 song'], 'song.mp3', { type: 'audio/mpeg' })], 10),
    'Звук добавить нельзя',
  ],
  [
    'a film without a picture',
    async () => read([await fetchVideo(new URL('./testing/onlySound.mp4', import.meta.url))], 10),
    'В этом файле нет видео',
  ],
  [
    'a project that is full already',
    async () => read([await picture('a.png', 0)], 10, { ...project, title: 'x'.repeat(8e6) }),
    'В проекте нет места',
  ],
  ['no rate', async () => read([await picture('a.png', 0)], 0), 'Проверьте количество'],
])('a clip is refused: %s', async (_, reading, message) => {
  await expect(reading()).rejects.toThrow(message);
});

test('a cancelled import ends at once', async () => {
  const cancelled = new AbortController();
  const reading = read([await video()], 10, project, cancelled.signal);
  // The import is already under way here. Aborting without a reason gives the standard
  // `AbortError`, which has to arrive unchanged.
  cancelled.abort();
  await expect(reading).rejects.toThrow(expect.objectContaining({ name: 'AbortError' }));
});
