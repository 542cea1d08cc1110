/*
 * Runs the page shell in a real browser against a test studio whose rooms are replaced by small
 * loaders. The tests go through the bar, a failed load with its retry, and a host that draws its
 * own bars. Each opens the pages anew through one helper, which also returns the studio for steps
 * that bypass the bar.
 */
import { expect, test } from 'vitest';
import { render } from 'vitest-browser-react';
import type { OtherRooms, RoomLoaders } from '../studio/otherRooms';
import { createTestStudio } from '../studio/testing/createTestStudio';
import { StudioProvider } from '../studio/useStudio';
import { AppDialogs } from './AppDialogs';
import { PageShell } from './PageShell';

// The page shows one of the room's screens.
const designScreens = { DesignLibraryScreen: () => <p>Мои дизайны</p> } as unknown as OtherRooms['designScreens'];

/**
 * The dialogs are rendered beside the shell, so that a menu or dialog opened from a page can be
 * found on the screen. Rooms a test needs have to be passed in.
 */
async function openPages(rooms: Partial<RoomLoaders>) {
  const { studio } = createTestStudio(null, { rooms });
  const screen = await render(
    <StudioProvider value={studio}>
      <PageShell />
      <AppDialogs />
    </StudioProvider>,
  );
  return { studio, screen };
}

test('the bar leads to the pages that exist, and home from home to its menu', async () => {
  const { screen } = await openPages({ designScreens: async () => designScreens });
  const bar = screen.getByRole('navigation');
  await bar.getByRole('button', { name: 'Дизайн' }).click();
  await expect.element(screen.getByText('Мои дизайны')).toBeVisible();
  // Going from home to another page must not open the home menu.
  expect(screen.getByRole('dialog').elements()).toHaveLength(0);
  await bar.getByRole('button', { name: 'Главная' }).click();
  // The first press left the design page; only this second one, made while at home, opens the
  // menu.
  await bar.getByRole('button', { name: 'Главная' }).click();
  await screen.getByRole('dialog', { name: 'Главная' }).getByRole('button', { name: 'Новый проект' }).click();
  await expect.element(screen.getByRole('dialog', { name: 'Новая анимация' })).toBeVisible();
  // Exactly one dialog means that the home menu has gone now that the one for a new animation is
  // there.
  expect(screen.getByRole('dialog').elements()).toHaveLength(1);
});

test('a page that could not be loaded can be tried again', async () => {
  // The loader reads this flag on each call, so the test can let the first attempt fail and the
  // next succeed.
  let isOnline = false;
  const { studio, screen } = await openPages({
    designScreens: async () => {
      if (!isOnline) throw new Error('Failed to fetch');
      return designScreens;
    },
  });
  studio.pages.goTo('design');
  await expect.element(screen.getByText('Не удалось открыть страницу')).toBeVisible();
  // Has to change before the retry is pressed. `Loaded` remembers only successful answers, so the
  // retry can run the loader again and reach the screen.
  isOnline = true;
  await screen.getByRole('button', { name: 'Повторить' }).click();
  await expect.element(screen.getByText('Мои дизайны')).toBeVisible();
});

test('a host shell that draws the bars leaves only the page', async () => {
  // Set before anything renders, so that the shell finds a host with native chrome from its first
  // render on.
  globalThis.BrindlarcNative = { platform: 'ios', capabilities: { nativeChrome: 1 }, updateChrome: () => {} };
  const { screen } = await openPages({});
  await expect.element(screen.getByRole('heading', { name: 'Недавние работы' })).toBeVisible();
  expect(screen.getByRole('navigation').elements()).toHaveLength(0);
  expect(screen.getByRole('button', { name: 'Основное меню' }).elements()).toHaveLength(0);
  // A global outlives the test, and later tests in the same browser context would otherwise find a
  // host too.
  globalThis.BrindlarcNative = undefined;
});
