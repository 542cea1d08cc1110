/*
 * Runs the studio in a browser from which newer functions have been taken away, and checks that
 * exporting, animating a design, importing a film and sharing still work. The script from
 * olderBrowser goes in before the page's own scripts and is also put in front of its workers. The
 * last test goes further and has the browser deny support for everything, to see the studio's
 * notice.
 */
import { readFile } from 'node:fs/promises';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { exportFile } from './exportFile';
import { olderBrowser } from './olderBrowser';
import { openStudio, type Studio } from './openStudio';
import { add, layer, press, shareProject } from './shareProject';

let studio: Studio;
beforeAll(async () => {
  studio = await openStudio();
});
afterAll(() => studio.close());

const older = { script: olderBrowser };

test('a browser of some years ago makes a GIF and animates the text of a design', async () => {
  const page = await studio.openPage(older);
  await press(page, 'Начать без входа');
  await press(page, 'Создать анимацию');
  const field = page.getByLabel('Название').locator('..');
  // The element around the field must get a shadow, which shows that its styles apply even without
  // the `:has()` rules.
  await expect
    .poll(() => field.evaluate((element) => getComputedStyle(element).boxShadow), { timeout: 30_000 })
    .not.toBe('none');
  await press(page, 'Создать проект');
  await add(page, 'Звезда');
  // Every GIF of this version starts with these six letters.
  expect(String((await exportFile(page, 'GIF')).subarray(0, 6))).toBe('GIF89a');

  await press(page, 'Назад к проектам');
  // A path inside the card shows that its picture was drawn, beyond the button being there.
  await page.getByRole('button', { name: 'Открыть проект' }).locator('path').first().waitFor();
  for (const name of ['Дизайн', 'Новый дизайн', 'Создать фрейм 512 × 512', 'Текст (T)']) await press(page, name);
  await page.getByLabel('Холст дизайна').click();
  await page.keyboard.type('Да');
  await press(page, 'Анимировать');
  await page.getByRole('region', { name: 'Таймлайн' }).waitFor();
}, 240_000);

test('it reads each frame of a film once', async () => {
  const page = await studio.openPage(older);
  await press(page, 'Начать без входа');
  const chooser = page.waitForEvent('filechooser');
  await page.getByRole('button', { name: 'Импорт SVG или проекта' }).first().click();
  const buffer = await readFile(new URL('../src/animation/formats/clips/testing/tenGreys.mp4', import.meta.url));
  await (await chooser).setFiles({ name: 'Серый.mp4', mimeType: 'video/mp4', buffer });
  const project = JSON.parse(String(await exportFile(page, 'Файл проекта')));
  // Counts different pictures instead of layers: if one frame were read twice in place of another,
  // ten layers would give a set of 9.
  const pictures = project.compositions[0].layers.map(({ image }: { image: { source: string } }) => image.source);
  expect(new Set(pictures).size).toBe(10);
}, 240_000);

test('two such browsers share a project', async () => {
  const { anna, boris } = await shareProject(studio, 'older.test', older);
  await add(boris, 'Звезда');
  await layer(anna, 'Звезда 2').waitFor();
}, 240_000);

test('a browser that can’t show the studio says so', async () => {
  // The notice has to appear without the element that has the id root.
  const page = await studio.openPage({ script: 'CSS.supports = () => false;' });
  await page.getByText('Chrome and Edge 109, Firefox 115, Safari 16.4').waitFor();
  expect(await page.locator('#root').count()).toBe(0);
});
