import { afterAll, beforeAll, expect, test } from 'vitest';
import { openStudio, type Studio } from './openStudio';

let studio: Studio;
beforeAll(async () => {
  studio = await openStudio();
});
afterAll(() => studio.close());

test.each([{ phone: false }, { phone: true }])(
  'Back and Forward lead through the editors and lose nothing (%j)',
  async (on) => {
    const page = await studio.openPage(on);
    const press = (name: string) => page.getByRole('button', { name, exact: true }).first().click();
    const go = (steps: number) => page.evaluate((count) => history.go(count), steps);
    const title = page.getByLabel('Название дизайна');
    for (const name of ['Начать без входа', 'Дизайн', 'Новый дизайн']) await press(name);
    await title.fill('Вывеска');
    await go(-1);
    await page.getByRole('article', { name: 'Вывеска' }).waitFor();
    await go(1);
    await expect.poll(() => title.inputValue()).toBe('Вывеска');

    for (const name of ['Создать фрейм 512 × 512', 'Анимировать', 'Фигуры', 'Звезда']) await press(name);
    const star = page.getByRole('button', { name: /Звезда 2/ }).first();
    await star.waitFor();
    await go(-1);
    await title.waitFor();
    await go(1);
    await star.waitFor();
    await press('Фигуры');
    await go(-1);
    await page.getByRole('dialog').waitFor({ state: 'detached' });
    await star.waitFor();
    if (on.phone) {
      await press('Эффекты');
      await press('Меню проекта');
      await go(-1);
      await page.getByRole('menu').waitFor({ state: 'detached' });
      await expect.poll(() => page.getByRole('button', { name: 'Эффекты' }).getAttribute('aria-pressed')).toBe('true');
      await go(-1);
      await star.waitFor();
    }
    await page.context().close();
  },
);
