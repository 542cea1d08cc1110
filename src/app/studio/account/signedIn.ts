import { failureMessage } from '#platform';
import { attempt } from '../attempt';
import type { Studio } from '../Studio';
import { returnToPlace } from './signInPlace';

/** Shows the user that the sign-in came through. Whoever was asked to sign in stays at what they wanted to do; several events may tell of one sign-in. */
export async function showSignedIn(studio: Studio): Promise<void> {
  const { account, pages } = studio;
  // Only the window: the rest of closing it forgets the place.
  pages.closeOverlay('welcome');
  pages.notify('Вход выполнен');
  await returnToPlace(studio);
  account.closeWelcome();
  const { page, openWork, overlays } = studio.state;
  const { workDetail, roomLibrary, templatePublish, guestWork } = overlays;
  const isWaiting = workDetail || roomLibrary || templatePublish || guestWork;
  if (page === 'home' && !openWork && !isWaiting) await pages.showPage('settings');
}

/** Follows a sign-in that ended outside the page, well or not. */
export async function handleAuthChanged(
  studio: Studio,
  { ok, error }: { ok?: unknown; error?: unknown },
): Promise<void> {
  const { account, pages, services } = studio;
  if (ok === false) {
    pages.notify(failureMessage(error, 'Не удалось войти в аккаунт'));
    return attempt(studio, account.refreshAccount);
  }
  try {
    await account.refreshAccount();
    const user = await services.server.loadSessionUser();
    if (user && user.id !== studio.state.account.user?.id) await account.refreshAccount();
    if (user) return await showSignedIn(studio);
    pages.openOverlay('welcome');
    pages.notify(noProfile);
  } catch {
    pages.notify(noProfile);
  }
}

const noProfile = 'Не удалось получить профиль после входа. Проверьте подключение и повторите попытку.';
