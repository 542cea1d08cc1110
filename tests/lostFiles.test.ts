/*
 * Checks how the studio copes when files of the browser's databases vanish from the disk.
 * openDevice keeps one browser profile in a folder across several launches; loseFiles closes the
 * browser and moves the largest files away, and the next open shows what the studio makes of the
 * gap. A guest has the project again once its file is back, while a signed-in user gets it from
 * the cloud. The tests rely on the imported drawing being far larger than the small project, so
 * that it is the one to go.
 */
import { randomBytes } from 'node:crypto';
import { mkdtemp, readdir, rename, rm, stat } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { type BrowserContext, chromium, type Page } from 'playwright';
import { afterAll, beforeAll, expect, onTestFinished, test } from 'vitest';
import { serializeDesign } from '#design/formats';
import { SceneGraph } from '#design/scene';
import { enterStudio } from './enterStudio';
import { openStudio, type Studio } from './openStudio';

let studio: Studio;
beforeAll(async () => {
  studio = await openStudio();
});
afterAll(() => studio.close());

/** A browser that can be closed, and opened again with all that it has on the disk. */
async function openDevice() {
  const folder = await mkdtemp(join(tmpdir(), 'frestovane-device-'));
  const { CHROMIUM: executablePath } = process.env;
  let browser: BrowserContext | undefined;
  // Set up before the first launch, so that the browser and its folder go even if the test fails
  // halfway. It closes whichever browser is open by then.
  onTestFinished(async () => {
    await browser?.close();
    await rm(folder, { recursive: true, force: true });
  });

  async function open(): Promise<Page> {
    // A profile folder serves one browser at a time, so the previous one has to end first. Its
    // pages end with it, and the test must go on with the page returned here.
    await browser?.close();
    browser = await chromium.launchPersistentContext(folder, { ...(executablePath && { executablePath }) });
    // A persistent context starts with a page already open.
    const [page] = browser.pages();
    await page.goto(studio.address);
    return page;
  }

  return {
    open,
    /** Takes away the largest files in which the browser keeps records of its databases. The answer puts them back. */
    async loseFiles(count = 1): Promise<() => Promise<unknown>> {
      // The files are moved only after the browser has let go of them.
      await browser?.close();
      browser = undefined;
      const databases = join(folder, 'Default', 'IndexedDB');
      const entries = await readdir(databases, { recursive: true, withFileTypes: true });
      // Chromium writes large IndexedDB values as files of their own, in folders with .blob in
      // their names. Smaller records lie elsewhere and stay untouched.
      const files = entries.filter((entry) => entry.isFile() && entry.parentPath.includes('.blob'));
      const paths = files.map(({ parentPath, name }) => join(parentPath, name));
      // The sizes are read beforehand, because a sort can't wait for promises.
      const sizes = new Map(await Promise.all(paths.map(async (path) => [path, (await stat(path)).size] as const)));
      // With sizes of 40, 2000 and 300 and a count of 1, only the file of 2000 is taken.
      const largest = paths.sort((a, b) => Number(sizes.get(b)) - Number(sizes.get(a))).slice(0, count);
      // The place in the list makes the name, so files of the same name from different folders
      // don't collide, and the way back finds each again: the largest is "lost 0".
      const elsewhere = (path: string) => join(folder, `lost ${largest.indexOf(path)}`);
      await Promise.all(largest.map((path) => rename(path, elsewhere(path))));
      return () => Promise.all(largest.map((path) => rename(elsewhere(path), path)));
    },
  };
}

const press = (page: Page, name: string | RegExp) => page.getByRole('button', { name }).first().click();
const card = (page: Page, title: string) => page.getByRole('heading', { name: title, exact: true });

/** Makes a project of a drawing that is too large to lie among the others. */
async function importLarge(page: Page): Promise<void> {
  // 500 random bytes make 1000 hex digits, so the ids alone come to 150,000 characters, and being
  // random they can't be packed below about half of that.
  const stripes = Array.from({ length: 150 }, (_, k) => `<rect id="${randomBytes(500).toString('hex')}" y="${k}"/>`);
  const buffer = Buffer.from(
    `<svg xmlns="http://www.w3.org/2000/svg" width="99" height="150">${stripes.join('')}</svg>`,
  );
  const [chooser] = await Promise.all([page.waitForEvent('filechooser'), press(page, /Импорт/)]);
  await chooser.setFiles({ name: 'Кит.svg', mimeType: 'image/svg+xml', buffer });
  await press(page, 'Назад к проектам');
  await card(page, 'Кит').waitFor();
}

async function createSmall(page: Page): Promise<void> {
  await press(page, 'Создать анимацию');
  await page.getByLabel('Название').fill('Кот');
  await press(page, 'Создать проект');
  await press(page, 'Назад к проектам');
  await card(page, 'Кот').waitFor();
}

/**
 * Requests made through the page share its cookies, so the server answers for the user who is
 * signed in there.
 */
async function countInCloud({ request }: Page): Promise<number> {
  const { user } = await (await request.get(`${studio.address}/api/session`)).json();
  return (await (await request.get(`${studio.address}/api/projects?userId=${user.id}`)).json()).projects.length;
}

test('a guest whose disk has lost a project hears of it, finds all others, and has it again with its file', async () => {
  const device = await openDevice();
  const page = await device.open();
  await press(page, 'Начать без входа');
  await createSmall(page);
  await importLarge(page);
  const putBack = await device.loseFiles();
  const next = await device.open();
  await card(next, 'Кот').waitFor();
  await next.getByText('Один проект сейчас не читается').waitFor();
  expect(await card(next, 'Кит').count()).toBe(0);
  await press(next, 'Загрузить заново');
  await next.getByText('Один проект больше не читается').waitFor();
  // The browser is still running here. The open that follows closes it and starts it anew with the
  // file in place.
  await putBack();
  await card(await device.open(), 'Кит').waitFor();
});

test('what the disk of a user has lost comes from the cloud, a project once it couldn’t be read twice', async () => {
  const device = await openDevice();
  const page = await device.open();
  await enterStudio(page, 'anna@studio.test', { isNew: true });
  await createSmall(page);
  await importLarge(page);
  // Both projects must have reached the cloud before the disk loses one, or there would be nothing
  // to fetch it from.
  await expect.poll(() => countInCloud(page)).toBe(2);
  await device.loseFiles();
  const next = await device.open();
  await card(next, 'Кот').waitFor();
  await press(next, 'Загрузить заново');
  await card(next, 'Кит').waitFor();

  await next.getByRole('navigation').getByRole('button', { name: 'Дизайн' }).click();
  const graph = new SceneGraph();
  // A million random bytes don't compress, which makes this design larger on the disk than the
  // imported drawing.
  graph.images.set('ab'.repeat(20), randomBytes(1_000_000));
  const buffer = Buffer.from(await serializeDesign(graph));
  await next.getByLabel('Импорт .fig').setInputFiles({ name: 'Фото.fig', mimeType: '', buffer });
  await press(next, 'Назад к дизайнам');
  await next.getByText('В облаке').waitFor();
  // The file that it was imported from lies beside it.
  await device.loseFiles(2);
  const last = await device.open();
  await last.getByRole('navigation').getByRole('button', { name: 'Дизайн' }).click();
  await last.getByRole('article', { name: 'Фото' }).getByRole('button').first().click();
  // Waits for a field that can be edited, so a disabled one doesn't count as an opened design.
  await last.getByRole('textbox', { name: 'Название дизайна', disabled: false }).waitFor();
});
