/*
 * Checks signing up by the form alone, in a browser without scripts, and then what the Back button
 * does after it. Both tests share one studio but use different addresses for their accounts.
 */
import { afterAll, beforeAll, expect, test } from 'vitest';
import { enterStudio } from './enterStudio';
import { openStudio, type Studio } from './openStudio';

let studio: Studio;
beforeAll(async () => {
  studio = await openStudio();
});
afterAll(() => studio.close());

test('the sign-in page needs no script and follows a dark device', async () => {
  // This page is opened only to reach its browser, which can then make a context with scripts
  // turned off.
  const browser = (await studio.openPage()).context().browser();
  const context = await browser?.newContext({ javaScriptEnabled: false, colorScheme: 'dark', locale: 'uk-UA' });
  const page = await context?.newPage();
  if (!page) throw new Error('The browser is closed.');
  await page.goto(`${studio.address}/auth/email`);
  expect(await page.locator('html').evaluate((html) => getComputedStyle(html).backgroundColor)).toBe('rgb(18, 18, 18)');
  await page.getByRole('link', { name: 'Створити акаунт' }).click();
  await page.getByLabel('Пошта').fill('anna@studio.test');
  await page.getByLabel('Пароль').fill('correct horse');
  await page.getByRole('button', { name: 'Створити акаунт' }).click();
  await page.waitForURL(`${studio.address}/`);
  // Requests of the page carry its cookies, so the answer shows whether the form has signed the
  // user in.
  const session = await page.request.get(`${studio.address}/api/session`);
  expect(await session.json()).toMatchObject({ user: { displayName: '' } });
});

test('after signing up Back asks nobody to send the form again', async () => {
  const page = await studio.openPage();
  await enterStudio(page, 'boris@studio.test', { isNew: true });
  // Listening starts before going back, or the request could pass unnoticed.
  const form = page.waitForRequest(/auth/);
  // The studio has a step of its own there.
  await page.evaluate(() => history.go(-2));
  await form;
  await page.locator('[data-home-page]').waitFor();
});
