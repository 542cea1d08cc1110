import type { Studio } from '../Studio';
import type { StudioState } from '../StudioState';
import { isAccountThere } from './accountDeletion';
import { noteEndedSession } from './endedSession';
import { forgetPlace, rememberPlace } from './signInPlace';

/**
 * For a user whose session ended without them, perhaps in the middle of something: after the next sign-in they find it as they left it.
 * `before` is the studio as it was then.
 */
export async function askToReturn(studio: Studio, before: StudioState, userId: string): Promise<void> {
  const { services, store, pages } = studio;
  rememberPlace({ services, state: before });
  const isThere = await isAccountThere(services, userId);
  if (studio.state.account.user) return;
  if (isThere === false) forgetPlace(studio);
  const error =
    isThere === false
      ? // Deleted on another device, or lost with a backup: nobody here can tell.
        'Сервер больше не знает этот аккаунт. Создайте его снова с той же почтой, и ваши работы вернутся.'
      : 'Вход в аккаунт закончился. Войдите снова, чтобы продолжить.';
  store.setState({ signIn: { provider: null, error } });
  noteEndedSession(studio, error);
  pages.openOverlay('welcome');
}
