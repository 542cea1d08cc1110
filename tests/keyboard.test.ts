/*
 * Makes an animation and exports it as a project file without a single click. Controls are found
 * by pressing Tab until the focused element has the wanted name, and are then pressed with Enter,
 * so a control that Tab can't reach fails the test.
 */
import type { Page } from 'playwright';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { openStudio, type Studio } from './openStudio';

let studio: Studio;
beforeAll(async () => {
  studio = await openStudio();
});
afterAll(() => studio.close());

test('an animation is made and exported by keyboard alone', async () => {
  const page = await studio.openPage();
  for (const name of ['Начать без входа', 'Создать анимацию', 'Создать проект', 'Фигуры', 'Звезда'])
    await pressControl(page, name);
  await page.getByRole('button', { name: 'Открыть слой Звезда 1' }).waitFor();

  await reachControl(page, 'Текущий кадр');
  await page.keyboard.press('End');
  // A time other than zero shows that End has moved the slider.
  expect(await page.getByRole('slider', { name: 'Текущий кадр' }).getAttribute('aria-valuetext')).not.toBe('00:00:00');

  await pressControl(page, 'Экспорт');
  await page.getByRole('dialog', { name: 'Экспорт анимации' }).waitFor();
  await pressControl(page, /^Файл проекта/);
  const file = page.waitForEvent('download');
  await pressControl(page, 'Экспортировать');
  expect((await file).suggestedFilename()).toMatch(/\.vux\.json$/);
  // Tab must not lead out of the open dialog, and Escape must give the focus back to the button
  // that opened it.
  await page.keyboard.press('Tab');
  expect(await page.evaluate(() => document.activeElement?.closest('[role="dialog"]') !== null)).toBe(true);
  await page.keyboard.press('Escape');
  await expect.poll(() => focusedName(page)).toBe('Экспорт');
});

async function pressControl(page: Page, name: string | RegExp): Promise<void> {
  await reachControl(page, name);
  await page.keyboard.press('Enter');
}

/** Goes on from what has the focus, as people do, and around again while a busy machine still shows the last page. */
async function reachControl(page: Page, name: string | RegExp): Promise<void> {
  // Kept for the error message alone; as a set, it names each control once however many rounds
  // were made.
  const passed = new Set<string>();
  const end = performance.now() + 50_000;
  while (performance.now() < end) {
    await page.keyboard.press('Tab');
    const focused = await focusedName(page);
    // A string has to equal the whole name, while a pattern such as /^Файл проекта/ allows for
    // more text after it.
    if (typeof name === 'string' ? focused === name : name.test(focused)) return;
    passed.add(focused);
  }
  throw new Error(`Tab never came to ${name}, but to ${[...passed].join(', ')}`);
}

/** Without the icons, which are letters of a font. */
function focusedName(page: Page): Promise<string> {
  // A label goes before the text, and an element with neither gives an empty string.
  return page.evaluate(() => {
    const { activeElement: focused } = document;
    return (focused?.getAttribute('aria-label') ?? focused?.textContent ?? '').replace(/[\ue000-\uf8ff]/g, '').trim();
  });
}
