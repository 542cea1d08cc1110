/*
 * Drives the studio by touch, in a page opened for a phone. One studio serves all tests, while
 * each test gets a page, a set of fingers bound to that page, and a project made by tapping
 * through the dialogs. `page` and `screen` are set anew before each test, so the locators are
 * functions that read `page` only when called. Results are read from the time slider, the labels
 * of keys, and screenshots of the canvas.
 */
import type { Page } from 'playwright';
import { afterAll, beforeAll, beforeEach, expect, test } from 'vitest';
import { openStudio, type Studio } from './openStudio';
import { type TouchScreen, touchScreen } from './touchScreen';

let studio: Studio;
let page: Page;
let screen: TouchScreen;
beforeAll(async () => {
  studio = await openStudio();
});
afterAll(() => studio.close());

/**
 * Playwright ignores `exact` for a regular expression, so a name whose end varies is given as one.
 */
const button = (name: string | RegExp) => page.getByRole('button', { name, exact: true });
const canvas = () => page.getByLabel('Холст анимации');
const time = () => page.getByRole('slider', { name: 'Текущий кадр' });

/** A project with one star, which is keyed at the start and has moved to the right by frame 60. */
beforeEach(async () => {
  page = await studio.openPage({ phone: true });
  screen = await touchScreen(page);
  await button('Начать без входа').tap();
  await button('Создать анимацию').tap();
  await button('Создать проект').tap();
  await button('Фигуры').tap();
  await button('Звезда').tap();
  await button('Добавить ключ').tap();
  // The time is set before the drag, so that the new position belongs to frame 60 and the key at
  // the start keeps the old one.
  await time().fill('60');
  await screen.drag(canvas(), 60, -40);
});

test('what fingers have made is there after undoing and redoing all of it, and after a reload', async () => {
  await button('Кривая').tap();
  await button('Редактор кривых').tap();
  await screen.drag(page.getByLabel('Начальная ручка кривой'), 150);
  await button('Закрыть график').tap();
  await button('Эффекты').tap();
  await button('Добавить эффект: Свечение').tap();
  await button('Фигуры').tap();
  await button(/^От руки/).tap();
  await screen.drag(canvas(), 80, 90);
  await button('Готово').tap();
  const made = await picture();

  await pressWhileEnabled('Отменить действие');
  // The text of an empty canvas proves that undoing went back past the star itself, so redoing has
  // to bring back everything.
  await page.getByText('Здесь появится анимация').waitFor();
  await pressWhileEnabled('Повторить действие');
  expect(await picture()).toEqual(made);

  await button('Назад к проектам').tap();
  await button(/^Открыть проект/).waitFor();
  await page.reload();
  await button(/^Открыть проект/).tap();
  expect(await picture()).toEqual(made);
});

test('a finger on a key scrolls and zooms the tracks, and drags the key only once it is chosen', async () => {
  await button(/^Позиция X/).tap();
  const key = () => page.getByRole('button', { name: /Позиция X, ключ/ }).last();
  const zoom = page.getByLabel('Масштаб таймлайна');
  const before = await key().getAttribute('aria-label');

  // The key isn't chosen yet, so the finger moves the tracks under the playhead: the time falls
  // below 60 while the key keeps its label.
  await screen.drag(key(), 40);
  expect(Number(await time().inputValue())).toBeLessThan(60);
  expect(await key().getAttribute('aria-label')).toBe(before);
  expect(await key().getAttribute('aria-pressed')).toBe('false');

  // Measured only now, because the drag before has moved the key on the screen.
  const [x, y] = await screen.middleOf(key());
  const spread = (from: number, to: number) => [[x + from, y] as const, [x + to, y] as const] as const;
  // The fingers start 60 pixels apart and end 140 apart, from -40 to 100. 140 / 60 is 2.33, shown
  // as 2.3×.
  await screen.slide(spread(0, -40), spread(60, 100));
  expect(await zoom.textContent()).toBe('2.3×');

  await key().tap();
  await expect.poll(() => key().getAttribute('aria-pressed')).toBe('true');
  expect(await time().inputValue()).toBe('60');
  await screen.drag(key(), -40);
  await expect.poll(() => key().getAttribute('aria-label')).not.toBe(before);
});

test('a finger anywhere on the ruler goes to that time, also just above the layer', async () => {
  const ruler = await page.locator('[data-ruler]').boundingBox();
  if (!ruler) throw new Error('There is no ruler.');
  await time().fill('0');
  await screen.press([ruler.x + ruler.width * 0.8, ruler.y + ruler.height - 3]);
  await expect.poll(async () => Number(await time().inputValue())).toBeGreaterThan(30);
});

test('a finger that slides beside the tools leaves the project open', async () => {
  // Chromium goes back only in a page on whose canvas no finger has been yet.
  await page.reload();
  await canvas().waitFor();
  await screen.slide([
    [5, 838],
    [323, 838],
  ]);
  // Nothing announces that a page stays, so a step back gets a second to happen before the address
  // is read.
  await page.waitForTimeout(1000);
  expect(page.url()).toContain(studio.address);
});

/** Frame 40 without a selection. */
async function picture(): Promise<Buffer> {
  await canvas().waitFor();
  const { x, y } = (await canvas().boundingBox()) ?? { x: 0, y: 0 };
  // A tap just inside the corner drops the selection, whose handles would otherwise be in the
  // screenshot.
  await page.touchscreen.tap(x + 4, y + 4);
  await time().fill('40');
  return canvas().screenshot();
}

async function pressWhileEnabled(name: string): Promise<void> {
  while (await button(name).isEnabled()) await button(name).tap();
}
