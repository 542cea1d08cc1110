/*
 * Checks the settings in a real browser, from the account card and the dialog to the consent.
 * `openSettings` renders the page along with `AppDialogs`, since a row merely changes the studio
 * state and the dialogs are drawn from there. The consent tests render their component alone and
 * replace the storage or `fetch` to steer how it ends.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import type { AccountUser } from '#platform';
import { createTestStudio } from '../../studio/testing/createTestStudio';
import { StudioProvider } from '../../studio/useStudio';
import { AppDialogs } from '../AppDialogs';
import { AnalyticsConsentSettings } from './AnalyticsConsentSettings';
import { SettingsPage } from './SettingsPage';

// Spies, the stubbed `fetch` and stored values are global and would otherwise leak into the next
// test.
afterEach(() => {
  vi.restoreAllMocks();
  vi.unstubAllGlobals();
  localStorage.clear();
});

/**
 * Signs in a user with the given fields laid over the defaults, or nobody for null: `user &&` lets
 * null through, while `{}` becomes a user with the id "anna" and no username.
 */
async function openSettings(user: Partial<AccountUser> | null) {
  const { studio } = createTestStudio();
  const account = { ...studio.state.account, user: user && { id: 'anna', username: null, avatarUrl: null, ...user } };
  // Set before the render, so the page never shows the account that the test studio starts with.
  studio.store.setState({ account });
  const screen = await render(
    <StudioProvider value={studio}>
      <SettingsPage />
      <AppDialogs />
    </StudioProvider>,
  );
  return { studio, screen };
}

// The three rows walk through the fallbacks of the heading: no name at all, a username alone, and
// a display name that goes before the username. The line beneath keeps to the username in the last
// two.
test.each([
  [{}, 'Аккаунт Frestovane', 'Подключён'],
  [{ username: 'anna' }, 'anna', '@anna'],
  [{ username: 'anna', displayName: 'Анна Ветрова' }, 'Анна Ветрова', '@anna'],
])('an account with %o is headed "%s"', async (user, heading, line) => {
  const { screen } = await openSettings(user);
  await expect.element(screen.getByRole('heading', { level: 2 })).toHaveTextContent(heading);
  // The text may occur more than once on the page, so the last match is taken.
  await expect.element(screen.getByText(line, { exact: true }).last()).toBeVisible();
});

test('a guest finds the way to sign in and no account', async () => {
  const { studio, screen } = await openSettings(null);
  expect(screen.getByRole('button', { name: 'Выйти' }).elements()).toHaveLength(0);
  await userEvent.click(screen.getByRole('button', { name: 'Войти в аккаунт' }));
  expect(studio.state.overlays.welcome).toBe(true);
});

test('the sections lead to one another in one dialog', async () => {
  const { studio, screen } = await openSettings(null);
  await userEvent.click(screen.getByRole('button', { name: 'Приватность и безопасность' }));
  // This row stands inside the privacy section and opens the same overlay under another name, so
  // the dialog found next has a new title.
  await userEvent.click(screen.getByRole('button', { name: 'Настройки подключения' }));
  const address = screen.getByRole('dialog', { name: 'Данные и хранилище' }).getByLabelText('Адрес сервера');
  await userEvent.fill(address, 'https://studio.test');
  // Enter in the field submits the form, which covers the path without the button.
  await userEvent.keyboard('{Enter}');
  // Connecting may take a moment, so the origin is polled until it fits.
  await expect.poll(() => studio.services.server.serverOrigin()).toBe('https://studio.test');
});

test('consent that the device can’t store stays off', async () => {
  const screen = await render(<AnalyticsConsentSettings identity="a" notify={() => {}} />);
  const box = screen.getByRole('checkbox');
  // The spy sits on the prototype, where `localStorage` gets its `setItem` from.
  const store = vi.spyOn(Storage.prototype, 'setItem').mockImplementation(() => {
    throw new DOMException('Full', 'QuotaExceededError');
  });
  await userEvent.click(box);
  await expect.element(box).not.toBeChecked();
  // With the storage back, the same click holds, which shows that the refusal alone had kept the
  // box off.
  store.mockRestore();
  await userEvent.click(box);
  await expect.element(box).toBeChecked();
});

test.each([
  ['the same account', 'a', 1],
  ['another account', 'b', 0],
])('a withdrawal that ends for %s tells %s so %i times', async (_, identity, count) => {
  // `fetch` hands its `resolve` to `answer`, so the request hangs until the test lets it end. That
  // leaves time to change the identity in between.
  let answer = (_: Response) => {};
  vi.stubGlobal('fetch', () => new Promise<Response>((resolve) => (answer = resolve)));
  const notify = vi.fn();
  const screen = await render(<AnalyticsConsentSettings identity="a" notify={notify} />);
  const button = screen.getByRole('button', { name: 'Выключить и удалить мою статистику' });
  await userEvent.click(button);
  await screen.rerender(<AnalyticsConsentSettings identity={identity} notify={notify} />);
  answer(new Response(null, { status: 204 }));
  // The button is enabled again after the point where the notice is given or dropped, so the calls
  // can be counted from here on. For "a" the list holds one text, for "b" it is empty.
  await expect.element(button).toBeEnabled();
  expect(notify.mock.calls).toEqual(Array(count).fill(['Статистика удалена на подключённом сервере']));
});
