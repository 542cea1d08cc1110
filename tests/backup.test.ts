/*
 * Saves a set of projects and designs as a backup and opens the downloaded files in a second page.
 * Names are compared directly after the download; the contents are tested by opening them again,
 * where openFiles waits for the expected counts. All helpers work through the visible settings
 * page, so they depend on its Russian labels.
 */
import type { Page } from 'playwright';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { createProject } from '#animation/document';
import { serializeDesign } from '#design/formats';
import { SceneGraph } from '#design/scene';
import { openStudio, type Studio } from './openStudio';

let studio: Studio;
beforeAll(async () => {
  studio = await openStudio();
});
afterAll(() => studio.close());

test('a backup has a file of each work, however small they are, and another device opens all at once', async () => {
  const works = Array.from({ length: 10 }, (_, k) => ({
    name: `Проект ${k}.vux.json`,
    buffer: Buffer.from(JSON.stringify(createProject(`Проект ${k}`))),
  }));
  const buffer = Buffer.from(await serializeDesign(new SceneGraph()));
  // Both designs share the same bytes and must still be saved as two files.
  works.push({ name: 'Лого.fig', buffer }, { name: 'Экран.fig', buffer });
  const laptop = await openSettings();
  await openFiles(laptop, works);

  const saved: Promise<{ name: string; buffer: Buffer }>[] = [];
  // Listening starts before the click, since a download that begins earlier than its listener
  // would be lost.
  laptop.on('download', (download) => {
    const reading = download.createReadStream().then(async (stream) => Buffer.concat(await stream.toArray()));
    saved.push(reading.then((buffer) => ({ name: download.suggestedFilename(), buffer })));
  });
  await laptop.getByRole('button', { name: 'Резервные копии' }).click();
  await laptop.getByText('Экспорт проектов завершён').waitFor();
  // The message about the finished export doesn't prove that all download events have arrived, so
  // their number is awaited separately.
  await expect.poll(() => saved.length).toBe(works.length);
  const files = await Promise.all(saved);
  // Sorted on both sides, because the order of the downloads doesn't matter.
  expect(files.map(({ name }) => name).sort()).toEqual(works.map(({ name }) => name).sort());

  await openFiles(await openSettings(), files);
}, 240_000);

async function openSettings(): Promise<Page> {
  const page = await studio.openPage();
  await page.getByRole('button', { name: 'Начать без входа' }).click();
  await showStorage(page);
  return page;
}

async function showStorage(page: Page): Promise<void> {
  await page.getByRole('navigation').getByRole('button', { name: 'Настройки' }).click();
  await page.getByRole('button', { name: 'Данные и хранилище' }).click();
}

/** Opens files through the settings, which count them afterwards. */
async function openFiles(page: Page, files: readonly { name: string; buffer: Buffer }[]): Promise<void> {
  // The wait begins before the click but is awaited after it: awaiting it here would block the
  // click that opens the chooser.
  const choosing = page.waitForEvent('filechooser');
  await page.getByRole('button', { name: 'Импорт SVG или проекта' }).click();
  // With an empty type, the kind of a file has to be told from its name or contents.
  await (await choosing).setFiles(files.map((file) => ({ ...file, mimeType: '' })));
  // Seen first and gone second: waiting only for its absence could succeed before the import has
  // begun.
  await page.getByText('Открываем файл…').waitFor();
  await page.getByText('Открываем файл…').waitFor({ state: 'detached', timeout: 120_000 });
  await page.getByRole('button', { name: 'Назад к проектам' }).click();
  await showStorage(page);
  // The counts are fixed, so this helper only fits the full set of ten projects and two designs on
  // a page that had none.
  await page.getByText('10 проектов на устройстве · 2 дизайна').waitFor();
}
