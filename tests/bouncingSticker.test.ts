import { gunzipSync } from 'node:zlib';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { type AnimationProject, projectToSvg } from '#animation/document';
import { buildCppPlayer, type FrameDifference, openPlayerPage } from '#animation/formats/testing/players';
import { exportFile } from './exportFile';
import { openStudio, type Studio } from './openStudio';

let studio: Studio;
beforeAll(async () => {
  studio = await openStudio();
});
afterAll(() => studio.close());

test('a new user’s bouncing star becomes a sticker that plays as it does on the canvas', async () => {
  const page = await studio.openPage({ phone: true });
  const press = (name: string) => page.getByRole('button', { name, exact: true }).click();
  for (const step of ['Начать без входа', 'Создать анимацию', 'Создать проект', 'Фигуры', 'Звезда', 'Эффекты'])
    await press(step);
  await page.getByRole('tab', { name: 'Движение' }).click();
  await press('Применить движение: Отскок');
  const file = await exportFile(page, 'Telegram sticker');
  const project: AnimationProject = JSON.parse(String(await exportFile(page, 'Файл проекта')));

  expect(file.length).toBeLessThanOrEqual(65_536);
  const animation = String(gunzipSync(file));
  expect(animation).toMatch(/^\{"tgs":1,/);
  const frames = [0, 10, 45, 100, 179];
  const pictures = frames.map((frame) => projectToSvg(project, frame / 60));
  expect(pictures[1]).not.toBe(pictures[0]);

  const players = await openPlayerPage();
  const cppPlayer = buildCppPlayer(); // Needs g++ and librlottie-dev.
  const pixels = cppPlayer?.frames(animation, frames);
  const differences: FrameDifference[] = [];
  for (const [k, frame] of frames.entries()) {
    differences.push(await players.compareLottieWeb(pictures[k], animation, frame));
    if (pixels) differences.push(await players.comparePixels(pictures[k], pixels[k]));
  }
  cppPlayer?.remove();
  await players.close();
  for (const { mean, area } of differences) expect([mean < 1, area < 8]).toEqual([true, true]);
});
