import { randomBytes } from 'node:crypto';
import { gunzipSync } from 'node:zlib';
import type { Page } from 'playwright';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { serializeDesign } from '#design/formats';
import { SceneGraph } from '#design/scene';
import { solid } from '#design/scene/testing';
import { enterStudio } from './enterStudio';
import { exportFile } from './exportFile';
import { openStudio, type Studio } from './openStudio';

let studio: Studio;
beforeAll(async () => {
  studio = await openStudio();
});
afterAll(() => studio.close());

const openDesigns = (page: Page) => page.getByRole('navigation').getByRole('button', { name: 'Дизайн' }).click();
const card = (page: Page, title: string) =>
  page.getByRole('article', { name: title, exact: true }).getByRole('button').first();

test('a shape and a text on a frame become a sticker', async () => {
  const page = await studio.openPage();
  const press = (name: string | RegExp) => page.getByRole('button', { name }).first().click();
  await press('Начать без входа');
  await openDesigns(page);
  await press('Новый дизайн');
  await press('Создать фрейм 512 × 512');
  await press('Эллипс (O)');
  const canvas = await page.getByLabel('Холст дизайна').boundingBox();
  if (!canvas) throw new Error('The canvas is not to be seen.');
  const [x, y] = [canvas.x + canvas.width / 2, canvas.y + canvas.height / 2];
  await page.mouse.move(x - 60, y - 60);
  await page.mouse.down();
  await page.mouse.move(x, y);
  await page.mouse.move(x + 60, y + 60);
  await page.mouse.up();
  await press('Текст (T)');
  await page.mouse.click(x, y + 40);
  await page.keyboard.type('Да');
  // Ends the typing, and then lets go of the text: all of the page is wanted.
  await page.keyboard.press('Escape');
  await page.keyboard.press('Escape');
  await press('Анимировать');
  await page.getByText('Ellipse 1').first().waitFor();
  const sticker = JSON.parse(String(gunzipSync(await exportFile(page, 'Telegram sticker'))));
  expect(sticker).toMatchObject({ tgs: 1, w: 512, h: 512 });
  expect(sticker.layers).toHaveLength(3);
});

test.each([
  ['a desktop', false],
  ['a phone', true],
])(
  'whoever is still typing on %s when they press “Animate” goes on in the animation of that text',
  async (_, phone) => {
    const page = await studio.openPage({ phone });
    const press = (name: string | RegExp) => page.getByRole('button', { name }).first().click();
    for (const name of ['Начать без входа', 'Дизайн', 'Новый дизайн', 'Создать фрейм 512 × 512', 'Текст (T)'])
      await press(name);
    await page.getByLabel('Холст дизайна').click({ position: { x: 180, y: 200 } });
    await page.keyboard.type('Да');
    await press('Анимировать');
    await page.getByRole('region', { name: 'Таймлайн' }).waitFor();
  },
);

test.each<[string, (page: Page) => Promise<unknown>]>([
  [
    'a reload',
    async (page) => {
      await page.reload();
      // It leads back to the design and not to the first page.
      await page.getByRole('textbox', { name: 'Название дизайна', disabled: false }).waitFor();
    },
  ],
  ['a closed tab', (page) => Promise.all([page.waitForEvent('close'), page.close({ runBeforeUnload: true })])],
  ['another address', (page) => page.goto('about:blank')],
  ['a phone that ends the page unasked', endUnasked],
])('%s right after an edit of a design loses nothing', async (_, leave) => {
  const page = await studio.openPage();
  const press = (name: string) => page.getByRole('button', { name, exact: true }).click();
  for (const name of ['Начать без входа', 'Дизайн', 'Новый дизайн', 'Создать фрейм 512 × 512']) await press(name);
  await page.getByText('Сохранено').first().waitFor();
  page.on('dialog', (dialog) => dialog.accept());
  await page.keyboard.press('Control+d');
  await page.getByLabel('Название дизайна').fill('Вывеска');
  await leave(page);

  const next = await page.context().newPage();
  await next.goto(studio.address);
  await openDesigns(next);
  await card(next, 'Вывеска').click();
  await next.getByRole('button', { name: 'Фрейм', exact: true }).nth(1).waitFor();
  await next.context().close();
});

test('a page that ends unasked, after a long pause and an edit or with its tab, loses nothing of a large design', async () => {
  const graph = new SceneGraph();
  const photo = 'ab'.repeat(20);
  graph.images.set(photo, randomBytes(4_500_000));
  const fills = [{ ...solid(0, 0, 0), type: 'IMAGE', imageHash: photo } as const];
  const [{ id: firstPage }] = graph.getPages();
  graph.createNode('RECTANGLE', firstPage, { name: 'Снимок', width: 100, height: 100, fills });
  graph.createNode('RECTANGLE', firstPage, { name: 'Чернила', sharedStyleType: 'FILL', fills: [solid(0, 0, 0)] });
  const layer = (shown: Page) => shown.getByRole('button', { name: 'Снимок', exact: true });
  const page = await studio.openPage();
  await page.getByRole('button', { name: 'Начать без входа' }).click();
  await openDesigns(page);
  const buffer = Buffer.from(await serializeDesign(graph));
  await page.getByLabel('Импорт .fig').setInputFiles({ name: 'Фото.fig', mimeType: '', buffer });
  const title = page.getByRole('textbox', { name: 'Название дизайна', disabled: false });
  await title.waitFor();
  // For half a minute after the last save browsers know how much room there is.
  await page.waitForTimeout(35_000);
  await title.fill('Вывеска');
  // Nobody is quicker, and it isn't saved before a second is over.
  await page.waitForTimeout(100);
  await endUnasked(page);
  await expect.poll(() => title.inputValue(), inTime).toBe('Вывеска');
  // Here the browser gives it half a second.
  await layer(page).click();
  await page.keyboard.press('Control+d');
  await layer(page).nth(1).waitFor();
  await page.waitForTimeout(100);
  await page.close();
  const next = await page.context().newPage();
  await next.goto(studio.address);
  await openDesigns(next);
  await card(next, 'Вывеска').waitFor(inTime);
  expect(await next.getByRole('article').count()).toBe(1);
  await card(next, 'Вывеска').click();
  await layer(next).nth(1).waitFor(inTime);
}, 240_000);

test('a design reaches the second device, and when both change it neither version is lost', async () => {
  const laptop = await studio.openPage();
  await enterStudio(laptop, 'vera@studio.test', { isNew: true });
  await openDesigns(laptop);
  await laptop.getByRole('button', { name: 'Новый дизайн' }).first().click();
  await rename(laptop, 'Лого');
  await expect.poll(() => titlesInCloud(laptop), inTime).toEqual(['Лого']);
  const phone = await studio.openPage({ phone: true });
  await enterStudio(phone, 'vera@studio.test', { isNew: false });
  await openDesigns(phone);
  await card(phone, 'Лого').click({ timeout: 150_000 });
  await phone.getByRole('textbox', { name: 'Название дизайна', disabled: false }).waitFor();

  await phone.context().setOffline(true);
  await rename(phone, 'Лого в пути');
  // What the cloud gets within a second of an edit counts as older than that.
  await laptop.waitForTimeout(2000);
  await card(laptop, 'Лого').click();
  await rename(laptop, 'Лого дома');
  await expect.poll(() => titlesInCloud(laptop), inTime).toEqual(['Лого дома']);

  await phone.context().setOffline(false);
  await phone.reload();
  await openDesigns(phone);
  await phone.getByText('Есть разные версии · создайте копию').waitFor();
  await phone.getByRole('button', { name: 'Копировать дизайн' }).click();
  await expect.poll(() => titlesInCloud(laptop), inTime).toHaveLength(2);
  await card(phone, 'Лого дома').waitFor();
}, 300_000);

const inTime = { timeout: 60_000 };

async function endUnasked(page: Page): Promise<void> {
  await page.evaluate(() => addEventListener('beforeunload', (event) => event.stopImmediatePropagation(), true));
  await page.reload();
}

async function rename(page: Page, title: string): Promise<void> {
  await page.getByLabel('Название дизайна').fill(title);
  await page.getByRole('button', { name: 'Назад к дизайнам' }).click();
  await card(page, title).waitFor();
}

async function titlesInCloud(page: Page): Promise<string[]> {
  const { user } = await (await page.request.get(`${studio.address}/api/session`)).json();
  const { designs } = await (await page.request.get(`${studio.address}/api/designs?userId=${user.id}`)).json();
  return designs.map(({ title }: { title: string }) => title).sort();
}
