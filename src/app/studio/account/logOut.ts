/*
 * Ends the session in order: the server first, then the cached profile, then the guest's state and
 * projects. Between these steps it stops with false once the account is no longer the one it left.
 */
import { guestScope } from '../../device/LocalProjectRecord';
import type { Studio } from '../Studio';
import { writeCachedProfile } from './cachedProfile';
import { changeAccount, leaveAccount } from './changeAccount';
import { switchAccount } from './switchAccount';

/** Signs out on the server and then shows what belongs to the device alone. */
export function logOut(studio: Studio): Promise<void> {
  const { account, pages, services } = studio;
  return changeAccount(studio, async () => {
    const context = await leaveAccount(studio);
    const isCurrent = () => account.isAccountCurrent(context);
    if (!isCurrent()) return false;
    await services.server.signOut();
    if (!isCurrent()) return false;
    // Comes after the server's answer: a failed sign-out throws before this line and leaves the
    // profile cached.
    writeCachedProfile(services.storage, context.origin, null);
    const guest = { ...context, user: null, scope: guestScope };
    if (!(await switchAccount(studio, () => (isCurrent() ? guest : null)))) return false;
    await account.loadLocalProjects(guest);
    pages.notify('Вы вышли из аккаунта');
    return true;
  });
}
