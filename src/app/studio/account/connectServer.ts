/*
 * Moves the studio to another server in a fixed order: the old account is closed and its uploads
 * awaited, the address changes, the last user cached for the new origin is shown, and only then is
 * the server asked who is signed in. If a step throws, `changeAccount` starts a refresh when the
 * latest one hasn't completed.
 */
import { accountScope } from '../../device/LocalProjectRecord';
import type { Studio } from '../Studio';
import { accountOrigin } from './accountOrigin';
import { readCachedProfile } from './cachedProfile';
import { changeAccount, leaveAccount } from './changeAccount';
import { switchAccount } from './switchAccount';

/** Moves to the server whose address stands in the settings, and to the account that is signed in there. */
export async function connectServer(studio: Studio): Promise<void> {
  const { account, pages, services, store } = studio;
  const { serverAddress } = studio.state;
  store.setState({ isConnecting: true });
  try {
    await changeAccount(studio, async () => {
      // Must come before the address changes, so that unsent work still goes to the server it
      // belongs to.
      await leaveAccount(studio);
      await services.server.setServerAddress(serverAddress);
      await switchAccount(studio, () => {
        const origin = accountOrigin(services);
        const user = readCachedProfile(services.storage, origin);
        // The higher epoch makes `isAccountCurrent` reject results still under way for the earlier
        // context, even if scope and origin come out the same.
        return { origin, user, scope: accountScope(origin, user?.id), epoch: studio.state.account.epoch + 1 };
      });
      // What was known of the old server's reachability doesn't hold here; `refreshAccount` sets
      // both anew.
      store.setState({ isCloudReachable: false, isOnline: false });
      await account.loadLocalProjects(studio.state.account);
      await account.refreshAccount();
      store.setState({ serverConfig: await services.server.loadServerConfig() });
      pages.notify('Сервер подключён');
      return true;
    });
  } finally {
    store.setState({ isConnecting: false });
  }
}
