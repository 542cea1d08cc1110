import { gunzipSync, strFromU8 } from 'fflate';
import { afterAll, expect, test } from 'vitest';
import { projectToSvg } from '#animation/document';
import { prepareVectorExportPaths } from '../paths/prepareVectorExportPaths';
import { packSticker } from '../stickers/packSticker';
import { buildCppPlayer } from '../testing/cppPlayer';
import { type FrameDifference, openPlayerPage } from '../testing/openPlayerPage';
import { playInSkia } from '../testing/playInSkia';
import { ball, emptyScene, shape, vectorScenes } from '../testing/vectorScenes';
import { fadeAsWhole } from './fadeAsWhole';
import { writeLottie } from './writeLottie';

const page = await openPlayerPage();
const cppPlayer = buildCppPlayer();
afterAll(async () => {
  cppPlayer?.remove();
  await page.close();
});

const frames = [37, 60, 119];

test.each(vectorScenes)('%s look in lottie-web as in the studio', async (_, project) => {
  const document = JSON.stringify(fadeAsWhole(writeLottie(project, 6, await prepareVectorExportPaths(project))));
  for (const frame of frames)
    expectSamePicture(frame, await page.compareLottieWeb(projectToSvg(project, frame / 60), document, frame));
});

test.each(vectorScenes)('%s look in Skia’s player as in the studio', async (_, project) => {
  const document = JSON.stringify(fadeAsWhole(writeLottie(project, 6, await prepareVectorExportPaths(project))));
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

// This player knows only whole frames there.
test.skipIf(!cppPlayer)(
  'a composition that begins between two frames shows its layers in a sticker on the studio’s frames',
  async () => {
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

function expectSamePicture(frame: number, { mean, area }: FrameDifference): void {
  expect(mean, `the mean difference on frame ${frame}`).toBeLessThan(1);
  expect(area, `the difference of an area on frame ${frame}`).toBeLessThan(8);
}
