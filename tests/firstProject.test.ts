import { afterAll, beforeAll, expect, test } from 'vitest';
import { openStudio, type Studio } from './openStudio';

let studio: Studio;
beforeAll(async () => {
  studio = await openStudio();
});
afterAll(() => studio.close());

test('the studio opens with a picture that plays', async () => {
  const page = await studio.openPage();
  const picture = page.locator('.project-preview');
  await picture.waitFor();
  const before = await picture.screenshot();
  await page.waitForTimeout(300);
  expect((await picture.screenshot()).equals(before)).toBe(false);
});
