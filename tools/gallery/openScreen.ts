/*
 * Opens a screen in one of two ways, then carries out its steps. A server page is reached by its
 * path with the language in the query; the studio is signed in, given its held or failing requests
 * and reloaded. Steps that are strings are pressed by their accessible names, and functions get
 * the page.
 */
import type { Page, Route } from 'playwright';
import { signIn } from './fillStudio';
import type { Screen } from './Screen';

/** Brings the page from a first visit to the screen. It is shown in Russian, in which the steps are written. */
export async function openScreen(page: Page, screen: Screen, language: string): Promise<void> {
  const { visitor, waits, fails, path, steps = [] } = screen;
  if (path) {
    await page.goto(new URL(`${path}${path.includes('?') ? '&' : '?'}lang=${language}`, page.url()).href);
  } else {
    await page.evaluate(() => localStorage.setItem('vux-welcome:v1', 'done'));
    if (visitor !== 'guest') await signIn(page, visitor === 'new' ? 'vera' : 'anna');
    // A route that is never answered keeps its request pending. Both kinds are set before the
    // reload, so that its requests meet them.
    if (waits) await interrupt(page, waits, () => {});
    if (fails)
      await interrupt(page, fails, (route) => route.fulfill({ status: 503, json: { error: 'Сервер недоступен' } }));
    await page.reload();
    await page.locator('[data-home-page]').waitFor();
    await page.waitForTimeout(500);
  }
  for (const step of steps)
    if (typeof step === 'string') await press(page, step);
    else await step(page);
  await page.waitForTimeout(500);
}

async function interrupt(page: Page, requests: string, answer: (route: Route) => unknown): Promise<void> {
  const [address, method] = requests.split(' ').reverse();
  await page.route(address, (route) =>
    method && method !== route.request().method() ? route.fallback() : answer(route),
  );
}

async function press(page: Page, name: string): Promise<void> {
  const [item, tab, button] = (['menuitem', 'tab', 'button'] as const).map((role) =>
    page.getByRole(role, { name, exact: true }),
  );
  // `count` doesn't wait, so a menu item is taken only if it is there already.
  const pressed = (await item.count()) ? item : tab.or(button).last();
  const isTouched = await page.evaluate(() => matchMedia('(pointer: coarse)').matches);
  if (isTouched) return pressed.tap();
  await pressed.click();
  await page.mouse.move(0, 0);
}
