/*
 * Leads a browser through the first things people do in the studio: importing and playing a
 * project, reloading right after an edit, and working on a phone page whose server is gone. One
 * studio serves the whole file, while each test opens a page with a browser profile of its own, so
 * nothing that one test stores turns up in another. The last test kills the shared server and
 * starts it again before it ends.
 */
import type { Locator } from 'playwright';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { bouncingStar } from './bouncingStar';
import { openStudio, type Studio } from './openStudio';

let studio: Studio;
beforeAll(async () => {
  studio = await openStudio();
});
afterAll(() => studio.close());

test('a project file opens and plays, and its card is there after a reload', async () => {
  const page = await studio.openPage();
  // Storage belongs to an address, so the mark can be set only once the studio is open. The reload
  // lets the studio start with it.
  await page.evaluate(() => localStorage.setItem('vux-welcome:v1', 'done'));
  await page.reload();
  // The wait begins before the click, as a chooser that opened earlier would go unnoticed.
  const chooser = page.waitForEvent('filechooser');
  await page.getByRole('button', { name: 'Импорт SVG или проекта' }).first().click();
  const buffer = Buffer.from(JSON.stringify(bouncingStar()));
  await (await chooser).setFiles({ name: 'star.vux.json', mimeType: 'application/json', buffer });
  await page.getByRole('button', { name: 'Воспроизвести' }).click();
  expect(await isPlaying(page.getByLabel('Холст анимации'))).toBe(true);

  await page.getByRole('button', { name: 'Назад к проектам' }).click();
  await page.reload();
  const card = page.getByRole('button', { name: 'Открыть проект Прыгающая звезда' });
  await card.waitFor();
  expect(await isPlaying(card)).toBe(false);
  await card.hover();
  expect(await isPlaying(card)).toBe(true);
});

test('a page that is reloaded right after an edit still has it', async () => {
  const page = await studio.openPage();
  const press = (name: string) => page.getByRole('button', { name, exact: true }).click();
  for (const name of ['Начать без входа', 'Создать анимацию', 'Создать проект', 'Фигуры', 'Звезда']) await press(name);
  // Nothing is awaited between the last click and this reload, so the edit has to outlast a page
  // that leaves at once.
  await page.reload();
  await page.getByRole('button', { name: 'Открыть слой Звезда 1' }).waitFor();
});

test('a studio that was opened before opens without its server, and goes on with what lies on the device', async () => {
  const page = await studio.openPage({ phone: true });
  const press = (name: string) => page.getByRole('button', { name, exact: true }).first().tap();
  // Once the server is dead, only an active service worker can answer the reload.
  await page.evaluate(() => navigator.serviceWorker.ready);
  for (const name of ['Начать без входа', 'Создать анимацию', 'Создать проект', 'Фигуры', 'Звезда']) await press(name);
  await page.getByRole('button', { name: 'Открыть слой Звезда 1' }).waitFor();
  await studio.killServer();
  await page.reload();
  for (const name of ['Фигуры', 'Эллипс', 'Экспорт']) await press(name);
  const download = page.waitForEvent('download');
  await press('Экспортировать');
  expect((await download).suggestedFilename()).toBe('Моя анимация.tgs');
  // The texts of a design are set in it, though none was opened yet.
  expect(await page.evaluate(async () => (await fetch('/design-assets/Inter-Regular.ttf')).ok)).toBe(true);
  await studio.restartServer();
});

/**
 * Compares the bytes of two pictures taken 300 ms apart, so one changed pixel counts as playing,
 * and a pause longer than that counts as standing still.
 */
async function isPlaying(picture: Locator): Promise<boolean> {
  const before = await picture.screenshot();
  await picture.page().waitForTimeout(300);
  return !(await picture.screenshot()).equals(before);
}
