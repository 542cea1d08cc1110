import type { Page } from 'playwright';
import { afterAll, beforeAll, expect, test } from 'vitest';
import type { AnimationProject } from '#animation/document';
import { exportFile } from './exportFile';
import { openStudio, type Studio } from './openStudio';

let studio: Studio;
beforeAll(async () => {
  studio = await openStudio();
});
afterAll(() => studio.close());

test('with mouse and keyboard a star is drawn, moved, eased, lit, grouped and split, and nothing of it gets lost', async () => {
  const page = await studio.openPage();
  const press = (name: string) => page.getByRole('button', { name, exact: true }).click();
  const canvas = page.getByLabel('Холст анимации');
  const drag = async (...places: [x: number, y: number][]) => {
    const box = await canvas.boundingBox();
    if (!box) throw new Error('The canvas is not to be seen.');
    for (const [k, [x, y]] of places.entries()) {
      await page.mouse.move(box.x + x * box.width, box.y + y * box.height);
      if (!k) await page.mouse.down();
    }
    await page.mouse.up();
  };

  await press('Начать без входа');
  await press('Создать анимацию');
  await press('Создать проект');
  await press('Фигуры');
  await press('Звезда');
  for (const property of ['Позиция X', 'Поворот']) await press(`Включить анимацию: Звезда 1, ${property}`);
  for (let k = 0; k < 6; k++) await page.keyboard.press('Shift+Period');
  await drag([0.5, 0.5], [0.6, 0.5], [0.75, 0.5]);
  await page.getByLabel('Поворот', { exact: true }).fill('90');
  await page.keyboard.press('Enter');

  await press('График ключевых кадров: Звезда 1, Позиция X');
  await press('Плавно: Кривая Ease In Out');
  await press('Закрыть график');
  await press('Эффекты');
  await press('Добавить эффект: Свечение');
  await page.keyboard.press('Control+a');
  await page.keyboard.press('Control+g');
  await press('Открыть слой Группа 1');
  await page.keyboard.press('Control+Shift+d');

  await press('Фигуры');
  await page.getByRole('button', { name: 'От руки' }).click();
  await drag([0.1, 0.8], [0.2, 0.9], [0.3, 0.8], [0.4, 0.9]);
  await press('Готово');
  await press('Редактировать точки');
  await drag([0.1, 0.8], [0.1, 0.7], [0.1, 0.6]);

  const drawn = await exportProject(page);
  const [star] = drawn.compositions?.[0].layers ?? [];
  expect(star.tracks.x?.map(({ time }) => time)).toEqual([0, 1]);
  expect(star.tracks.x?.[0].easing).toBe('ease-in-out');
  expect(star.tracks.rotation?.map(({ value }) => value)).toEqual([0, 90]);
  expect(star.effects?.map(({ type }) => type)).toEqual(['glow']);
  expect(drawn.layers.map(({ inPoint, outPoint }) => [inPoint, outPoint])).toEqual([
    [0, 1],
    [1, 3],
    [0, 3],
  ]);

  await pressWhilePossible(page, 'Отменить действие', 'Control+z');
  expect((await exportProject(page)).layers).toEqual([]);
  await pressWhilePossible(page, 'Повторить действие', 'Control+Shift+z');
  expect(await exportProject(page)).toEqual(drawn);

  await press('Назад к проектам');
  await page.locator('[data-home-page]').waitFor();
  await page.reload();
  await page.getByRole('button', { name: /^Открыть проект/ }).click();
  expect(await exportProject(page)).toEqual(drawn);
});

/** The project as its file has it, but for the time of the last change. */
async function exportProject(page: Page): Promise<Omit<AnimationProject, 'updatedAt'>> {
  const { updatedAt, ...project } = JSON.parse(String(await exportFile(page, 'Файл проекта')));
  return project;
}

async function pressWhilePossible(page: Page, command: string, keys: string): Promise<void> {
  const button = page.getByRole('button', { name: command, exact: true });
  while (await button.isEnabled()) await page.keyboard.press(keys);
}
