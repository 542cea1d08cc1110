import type { Page } from 'playwright';
import { TestRunner } from 'vitest';

/** From the welcome screen through the sign-in page, as a new user or one who has an account, back into the studio. */
export async function enterStudio(page: Page, email: string, kind: { isNew: boolean }): Promise<void> {
  await signInByMail(page, email, kind);
  await page.locator('[data-home-page]').waitFor();
}

/** The same for somebody whom something else awaits there. A journey that is tried again has new accounts. */
export async function signInByMail(page: Page, email: string, { isNew }: { isNew: boolean }): Promise<void> {
  await page.getByRole('button', { name: 'Войти по почте' }).click();
  if (isNew) await page.locator('[formaction*="sign-up"]').click();
  await page.locator('[name=email]').fill(`${tryOfJourney()}${email}`);
  await page.locator('[name=password]').fill('correct horse battery');
  if (isNew) await page.locator('[name=name]').fill(email.split('@')[0]);
  await page.locator('form button').first().click();
}

const tryOfJourney = () => TestRunner.getCurrentTest()?.result?.retryCount || '';
