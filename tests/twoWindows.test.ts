/*
 * Checks that windows of one browser take over each other's edits to a project or a design without
 * losing their own. The further windows are opened from the context of the first, so they share
 * its storage and continue as the same guest. An edit is made in one window and awaited in
 * another, and the tests also look at what must stay as it was: open panels, the current page and
 * a drag under way.
 */
import type { Page } from 'playwright';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { openStudio, type Studio } from './openStudio';

let studio: Studio;
beforeAll(async () => {
  studio = await openStudio();
});
afterAll(() => studio.close());

/**
 * Exact, because "Удалить" would otherwise also match "Удалить дизайн", and a click fails when
 * several buttons match.
 */
const press = (page: Page, name: string) => page.getByRole('button', { name, exact: true }).click();
const inTime = { timeout: 60_000 };
const layer = (page: Page, name: string) => page.getByRole('button', { name: `Открыть слой ${name}` });

test('two windows on one project go on from each other’s edits, with their panels as they were', async () => {
  const first = await studio.openPage();
  for (const name of ['Начать без входа', 'Создать анимацию', 'Создать проект']) await press(first, name);
  const second = await first.context().newPage();
  await second.goto(studio.address);
  await second.getByRole('button', { name: /^Открыть проект/ }).click();
  await press(second, 'Фигуры');

  await press(first, 'Фигуры');
  await press(first, 'Звезда');
  await layer(second, 'Звезда 1').waitFor();
  // The shapes panel isn't opened again here: it must still be open after the star came in from
  // the other window.
  await press(second, 'Сердце');
  // The number 2 shows that the second window counted the star of the first one before it named
  // its heart.
  await layer(first, 'Сердце 2').waitFor();
  await first.reload();
  for (const name of ['Звезда 1', 'Сердце 2']) await layer(first, name).waitFor();
});

test('a drag in one window is done before what another one saves comes in, and both stay', async () => {
  const first = await studio.openPage();
  for (const name of ['Начать без входа', 'Создать анимацию', 'Создать проект', 'Фигуры', 'Звезда'])
    await press(first, name);
  const x = first.getByLabel('Позиция X', { exact: true });
  const second = await first.context().newPage();
  await second.goto(studio.address);
  await second.getByRole('button', { name: /^Открыть проект/ }).click();
  await press(second, 'Фигуры');

  const {
    x: left = 0,
    y: top = 0,
    width = 0,
    height = 0,
  } = (await first.locator('[data-edits=canvas]').boundingBox()) ?? {};
  await first.mouse.move(left + width / 2, top + height / 2);
  // The button stays down until the release further below, so the other windows save and load in
  // the middle of this drag.
  await first.mouse.down();
  await first.mouse.move(left + width / 2 + 60, top + height / 2);
  const dragged = await x.inputValue();
  expect(dragged).not.toBe('256');
  await press(second, 'Сердце');
  // What a third window shows is on the device.
  const third = await first.context().newPage();
  await third.goto(studio.address);
  await third.getByRole('button', { name: /^Открыть проект/ }).click();
  await layer(third, 'Сердце 2').waitFor();
  // Goes on from 60 to 90 pixels off the centre. The field must change again, which shows that the
  // other window's save hasn't ended the drag.
  await first.mouse.move(left + width / 2 + 90, top + height / 2);
  await expect.poll(() => x.inputValue()).not.toBe(dragged);
  // Read before the release, as this is the position that must survive it.
  const moved = await x.inputValue();
  await first.mouse.up();
  await layer(first, 'Сердце 2').waitFor();
  // The first window shows that the incoming heart didn't move the star back, the third that the
  // end of the drag reached the other windows.
  for (const page of [first, third]) {
    await layer(page, 'Звезда 1').click();
    await expect.poll(() => page.getByLabel('Позиция X', { exact: true }).inputValue()).toBe(moved);
  }
  expect(await first.getByText('как копия').count()).toBe(0);
});

test('two windows on one design go on from each other’s edits, and one that is deleted elsewhere lives on as a copy', async () => {
  const first = await studio.openPage();
  for (const name of ['Начать без входа', 'Дизайн', 'Новый дизайн', 'Создать фрейм 512 × 512'])
    await press(first, name);
  // The second window can only open the design from the list once it is stored.
  await first.getByText('Сохранено').first().waitFor();
  const second = await first.context().newPage();
  await second.goto(studio.address);
  await press(second, 'Дизайн');
  await second.getByRole('article').getByRole('button').first().click();
  const title = (page: Page) => page.getByLabel('Название дизайна');

  await press(second, 'Новая страница');
  await press(second, 'Создать фрейм 512 × 512');
  await first.getByRole('button', { name: 'Страница 2' }).waitFor();
  await title(first).fill('Вывеска');
  await expect.poll(() => title(second).inputValue(), inTime).toBe('Вывеска');
  // The new title from the first window mustn't take the second one away from the page it is on.
  await second.locator('[aria-current=page]', { hasText: 'Страница 2' }).waitFor();
  await title(second).fill('Витрина');
  await expect.poll(() => title(first).inputValue(), inTime).toBe('Витрина');
  // Neither has heard of the other one's edit.
  await Promise.all([press(first, 'Новая страница'), title(second).fill('Киоск')]);
  // Checked crosswise: the first window must get the title, and the second one the page, of two
  // edits made at the same time.
  await expect.poll(() => title(first).inputValue(), inTime).toBe('Киоск');
  await second.getByRole('button', { name: 'Страница 3' }).waitFor();

  await press(first, 'Назад к дизайнам');
  await press(first, 'Удалить дизайн');
  await press(first, 'Удалить');
  await first.getByRole('article').waitFor({ state: 'detached' });
  // Edited only after the deletion is through, so the name "Лавка · Копия" shows that the copy has
  // this last edit in it.
  await title(second).fill('Лавка');
  await second.getByText('Дизайн удалён в другом окне. Здесь открыта его копия.').waitFor();
  await first.getByRole('article', { name: 'Лавка · Копия' }).waitFor();
});
