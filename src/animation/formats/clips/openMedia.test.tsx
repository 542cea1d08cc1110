/*
 * Opens real files and checks the new project. Each result but the long film's also goes through
 * JSON and parseProjectFile, so a canvas or layer that a saved file could not hold would fail
 * here.
 */
import { expect, test, vi } from 'vitest';
import { parseProjectFile } from '#animation/document';
import { pictureFile } from '../testing/pictureFile';
import { openPicture, openVideo } from './openMedia';

test.each([
  ['fills its canvas', 300, 200, { width: 300, height: 200 }],
  ['that is tiny keeps its size on the smallest canvas', 8, 40, { width: 16, height: 40 }],
])('a picture %s', async (_, width, height, canvas) => {
  const project = await openPicture(await pictureFile('Лето.png', width, height));
  expect(parseProjectFile(JSON.stringify(project))).toMatchObject({ title: 'Лето', ...canvas });
  // The picture isn't stretched to the smallest canvas: 8 × 40 stays so, centred at 8, 20 on 16 ×
  // 40.
  expect(project.layers).toMatchObject([{ width, height, x: canvas.width / 2, y: canvas.height / 2 }]);
});

test('titles over a long video move as smoothly as over a short one', async () => {
  const answer = await fetch(new URL('./testing/halfMinute.webm', import.meta.url));
  const project = await openVideo(new File([await answer.blob()], 'Фильм.webm'), vi.fn());
  // The clip came down to 4 fps to fit. The project's rate is the first multiple of it to reach
  // 24: 4 × ceil(24 / 4).
  expect(project).toMatchObject({ fps: 24, duration: 26, compositions: [{ fps: 4 }] });
});

test('a video gives its project its size, rate and duration', async () => {
  const answer = await fetch(new URL('./testing/tenGreys.mp4', import.meta.url));
  const notify = vi.fn();
  const project = await openVideo(new File([await answer.blob()], 'Рендер.mp4'), notify);
  const clip = { width: 640, height: 320 };
  expect(parseProjectFile(JSON.stringify(project))).toMatchObject({ ...clip, title: 'Рендер', fps: 24, duration: 1 });
  expect(notify).not.toHaveBeenCalled();
  expect(project.layers).toMatchObject([{ ...clip, x: 320, y: 160, inPoint: 0, outPoint: 1 }]);
});
