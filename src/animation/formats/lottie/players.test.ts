/*
 * Compares what players draw from exported animations with the studio's own SVG picture at the
 * same time. Projects are written as Lottie documents or packed as stickers, played in lottie-web,
 * Skia or the C++ player, and measured in one browser page that the tests share. Without a C++
 * player, tests that rely on it alone are skipped, and the others leave out their part with it.
 */
import { gunzipSync, strFromU8 } from 'fflate';
import { afterAll, expect, test } from 'vitest';
import { type Layer, type LayerGradient, projectToSvg } from '#animation/document';
import { hexByte } from '#basics';
import { importLottie } from '../lottieImport/importLottie';
import { prepareVectorExportPaths } from '../paths/prepareVectorExportPaths';
import { packSticker } from '../stickers/packSticker';
import { buildCppPlayer } from '../testing/cppPlayer';
import { type FrameDifference, openPlayerPage } from '../testing/openPlayerPage';
import { playInSkia } from '../testing/playInSkia';
import { ball, emptyScene, keys, linearGradient, shape, stop, vectorScenes } from '../testing/vectorScenes';
import { fadeAsWhole } from './fadeAsWhole';
import { writeLottie } from './writeLottie';

const page = await openPlayerPage();
const cppPlayer = buildCppPlayer();
afterAll(async () => {
  cppPlayer?.remove();
  await page.close();
});

/**
 * Divided by 60 for the studio's time, so frame 37 is compared with the picture at about 0.617
 * seconds.
 */
const frames = [37, 60, 119];

test.each(vectorScenes)('%s look in lottie-web as in the studio', async (_, project) => {
  const document = JSON.stringify(fadeAsWhole(writeLottie(project, 6, await prepareVectorExportPaths(project))));
  for (const frame of frames)
    expectSamePicture(frame, await page.compareLottieWeb(projectToSvg(project, frame / 60), document, frame));
});

test.each(vectorScenes)('%s look in Skia’s player as in the studio', async (_, project) => {
  const document = JSON.stringify(fadeAsWhole(writeLottie(project, 6, await prepareVectorExportPaths(project))));
  // Skia plays all the frames in one call; its pictures are matched to `frames` by index, so the
  // order must stay the same.
  const pixels = await playInSkia(document, frames);
  for (const [index, frame] of frames.entries())
    expectSamePicture(frame, await page.comparePixels(projectToSvg(project, frame / 60), pixels[index]));
});

// Needs g++ and librlottie-dev.
test.skipIf(!cppPlayer).each(vectorScenes)('%s look in the player of stickers as in the studio', async (_, project) => {
  const { bytes } = packSticker(project, await prepareVectorExportPaths(project), true);
  const pixels = cppPlayer?.frames(strFromU8(gunzipSync(bytes)), frames) ?? [];
  for (const [index, frame] of frames.entries())
    expectSamePicture(frame, await page.comparePixels(projectToSvg(project, frame / 60), pixels[index]));
});

test.each<[string, (color: string) => Partial<Layer>]>([
  ['a fill', (fill) => ({ fill })],
  ['a stroke', (stroke) => ({ fill: 'none', stroke, strokeWidth: 16, strokeLinejoin: 'miter' })],
  // The layer lies behind its end: on the way there one of the players makes it darker by itself.
  ['a gradient', (color) => ({ fillGradient: linearGradient({ coordinates: [-90, 0, -80, 0], stops: ends(color) }) })],
])('every level of the colour of %s is the same in players, and comes back from the file', async (_, paint) => {
  // Red runs from 0 to 127 and green from 128 to 255, so 128 colours cover all 256 levels between
  // them: k = 5 gives #058500.
  const colors = Array.from({ length: 128 }, (_, k) => `#${hexByte(k)}${hexByte(k + 128)}00`);
  // A grid of 16 columns and 8 rows with 32 pixels from one to the next, which leaves gaps between
  // squares of 16: k = 17 lies at (48, 48).
  const layers = colors.map((color, k) => {
    const plain = { width: 16, height: 16, cornerRadius: 0, stroke: 'none', strokeWidth: 0 };
    return shape('rectangle', 16 + (k % 16) * 32, 16 + (k >> 4) * 32, { ...plain, ...paint(color) });
  });
  const project = { ...emptyScene, layers };
  const animation = strFromU8(gunzipSync(packSticker(project, undefined, true).bytes));
  expect((await page.compareLottieWeb(projectToSvg(project, 0), animation, 0)).mean).toBeLessThan(0.01);

  const [pixels] = cppPlayer?.frames(animation, [0]) ?? [];
  // Four bytes per pixel in rows of 512, with red read from byte 2 and green from byte 1. The
  // point is 4 pixels right of the layer's position, still within its square: for (16, 16) red is
  // at (16 * 512 + 20) * 4 + 2 = 32850.
  const shown = layers.map(({ x, y }) => [2, 1].map((channel) => pixels?.[(y * 512 + x + 4) * 4 + channel]));
  if (pixels) expect(shown).toEqual(layers.map((_, k) => [k, k + 128]));

  const read = importLottie(animation).project?.layers.map((layer) => JSON.stringify(layer));
  // Collects the colours that did not come back, so a failure names them. Layers must return in
  // the same order, and if no project could be read, all colours count as missing.
  expect(colors.filter((color, k) => !read?.[k].includes(color))).toEqual([]);
});

function ends(color: string): LayerGradient['stops'] {
  return [stop(0, color), stop(1, color)];
}

// This player knows only whole frames there.
test.skipIf(!cppPlayer)(
  'a composition that begins between two frames shows its layers in a sticker on the studio’s frames',
  async () => {
    // The inner layer appears on frame 56 of its composition, which the offset of -0.58 seconds
    // starts at frame 34.8. So it is due at 90.8: still hidden on frame 90 and shown on 91, the
    // two frames compared below.
    const appearing = { ...ball, fps: 60, duration: 2, layers: [shape('rectangle', 100, 50, { inPoint: 56 / 60 })] };
    const sourceTime = { offset: -0.58, rate: 1, repeat: 'once' } as const;
    const layers = [shape('rectangle', 256, 256, { compositionId: ball.id, sourceTime })];
    const project = { ...emptyScene, compositions: [appearing], layers };
    const { bytes } = packSticker(project, undefined, true);
    const around = [90, 91];
    const pixels = cppPlayer?.frames(strFromU8(gunzipSync(bytes)), around) ?? [];
    for (const [index, frame] of around.entries())
      expectSamePicture(frame, await page.comparePixels(projectToSvg(project, frame / 60), pixels[index]));
  },
);

test('a rain of drops that begin between two frames falls in players of stickers as in the studio', async () => {
  const falling = shape('ellipse', 20, 0, {
    width: 10,
    height: 24,
    tracks: { y: keys([0, 40, 'ease-in'], [0.5, 470]), opacity: keys([0, 0], [0.1, 100], [0.4, 100], [0.5, 0]) },
  });
  const drop = { ...ball, id: 'drop', width: 40, height: 512, duration: 0.5, layers: [falling] };
  // One composition inside another, to test lateness that is handed down: at 60 frames a second,
  // 0.2 seconds is the whole frame 12, but 0.31 is 18.6.
  const shower = { ...drop, id: 'shower', duration: 1, layers: [0.2, 0.31].map((start) => dropAt(20, start)) };
  // The starts are 2.262 frames apart, beginning at 0.78, so the drops fall on many different
  // parts of a frame.
  const rain = [
    ...Array.from({ length: 12 }, (_, k) => dropAt(30 + k * 35, 0.013 + k * 0.0377)),
    { ...dropAt(470, 0.137), compositionId: 'shower' },
  ];
  const project = { ...emptyScene, compositions: [drop, shower], layers: rain };
  const animation = strFromU8(gunzipSync(packSticker(project, undefined, true).bytes));
  const pixels = cppPlayer?.frames(animation, frames);
  for (const [index, frame] of frames.entries()) {
    const svg = projectToSvg(project, frame / 60);
    expectSamePicture(frame, await page.compareLottieWeb(svg, animation, frame));
    if (pixels) expectSamePicture(frame, await page.comparePixels(svg, pixels[index]));
  }
});

/**
 * Shows `drop` unless the caller spreads another `compositionId` over the result, as the shower's
 * instance does.
 */
function dropAt(x: number, inPoint: number): Layer {
  return shape('rectangle', x, 256, { width: 40, height: 512, compositionId: 'drop', inPoint });
}

/**
 * A small shape in the wrong place hardly changes the mean of a whole picture, so the area has a
 * limit of its own.
 */
function expectSamePicture(frame: number, { mean, area }: FrameDifference): void {
  expect(mean, `the mean difference on frame ${frame}`).toBeLessThan(1);
  expect(area, `the difference of an area on frame ${frame}`).toBeLessThan(8);
}
