/*
 * Follows a guest from the first click to an account: a design and an animation are made without
 * signing in, sharing the animation asks for an account, and both are then found in it. It is one
 * long journey on one page, and each step needs the state that the one before has left.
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
 * A plain name also matches as a part of a longer one, and the first match in the page is taken.
 */
const press = (page: Page, name: string | RegExp) => page.getByRole('button', { name }).first().click();
/**
 * Looks inside the navigation alone, because other buttons contain words such as "Дизайн" too.
 */
const turnTo = (page: Page, name: string) => page.getByRole('navigation').getByRole('button', { name }).click();

test('a guest who shares an animation creates an account on the way, finds it shared, and takes a design along', async () => {
  const page = await studio.openPage();
  await press(page, 'Начать без входа');
  await turnTo(page, 'Дизайн');
  await press(page, 'Новый дизайн');
  await press(page, 'Создать фрейм 512 × 512');
  await page.getByRole('textbox', { name: 'Название дизайна' }).fill('Вывеска');
  await press(page, 'Назад к дизайнам');
  await turnTo(page, 'Главная');
  await press(page, 'Создать анимацию');
  await page.getByLabel('Название').fill('Кот');
  await press(page, 'Создать проект');
  await press(page, 'Меню проекта');
  await page.getByRole('menuitem', { name: 'Сделать совместным' }).click();

  await press(page, 'Войти по почте');
  await page.getByLabel('Почта').fill('anna@studio.test');
  await page.getByRole('link', { name: 'Создать аккаунт' }).click();
  await page.getByLabel('Имя').waitFor();
  // The address typed for signing in must still be there in the form for a new account.
  expect(await page.getByLabel('Почта').inputValue()).toBe('anna@studio.test');
  await page.getByLabel('Пароль').fill('correct horse battery');
  await page.getByLabel('Пароль').press('Enter');

  await press(page, 'Да, моя');
  // Leaving the project waits for this message, so that it is reopened from a saved state.
  await page.getByText('Все изменения сохранены').waitFor();
  await press(page, 'Назад к проектам');
  await press(page, 'Открыть проект Кот');
  await press(page, 'Назад к проектам');
  await turnTo(page, 'Дизайн');
  await press(page, 'Перенести в аккаунт');
  await press(page, 'Да, моя');
  await page.getByRole('article', { name: 'Вывеска' }).getByText('В облаке').waitFor();
});
