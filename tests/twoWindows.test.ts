import type { Page } from 'playwright';
import { afterAll, beforeAll, test } from 'vitest';
import { openStudio, type Studio } from './openStudio';

let studio: Studio;
beforeAll(async () => {
  studio = await openStudio();
});
afterAll(() => studio.close());

const press = (page: Page, name: string) => page.getByRole('button', { name, exact: true }).click();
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
  await press(second, 'Сердце');
  await layer(first, 'Сердце 2').waitFor();
  await first.reload();
  await first.getByRole('button', { name: /^Открыть проект/ }).click();
  for (const name of ['Звезда 1', 'Сердце 2']) await layer(first, name).waitFor();
});
