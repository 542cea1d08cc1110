import { accountScope, guestScope } from '../../device/LocalProjectRecord';
import { attempt } from '../attempt';
import type { Studio } from '../Studio';
import { cleanDevice, deleteOnServer } from './accountDeletion';
import { accountOrigin } from './accountOrigin';
import { readCachedProfile, writeCachedProfile } from './cachedProfile';
import { changeAccount, leaveAccount } from './changeAccount';
import { hasUnsentWork } from './hasUnsentWork';
import { switchAccount } from './switchAccount';

/** The ways in which a user leaves an account. */
export const createAccountChanges = (studio: Studio) => ({
  /** Signs out on the server and then shows what belongs to the device alone. Shows failures. */
  logOut: () =>
    attempt(studio, () => {
      const { account, pages, services } = studio;
      return changeAccount(studio, async () => {
        const context = await leaveAccount(studio);
        const isCurrent = () => account.isAccountCurrent(context);
        if (!isCurrent()) return false;
        // Where that can't be read, nothing else says so either.
        const isUnsent = await hasUnsentWork(studio, context).catch(() => false);
        await services.server.signOut();
        if (!isCurrent()) return false;
        writeCachedProfile(services.storage, context.origin, null);
        const guest = { ...context, user: null, scope: guestScope };
        if (!(await switchAccount(studio, () => (isCurrent() ? guest : null)))) return false;
        await account.loadLocalProjects(guest);
        pages.notify(isUnsent ? signedOutWithWork : 'Вы вышли из аккаунта');
        return true;
      });
    }),

  /** Moves to the server whose address stands in the settings, and to the account that is signed in there. Shows failures. */
  connectServer: () =>
    attempt(studio, async () => {
      const { account, pages, services, store } = studio;
      const { serverAddress } = studio.state;
      store.setState({ isConnecting: true });
      try {
        await changeAccount(studio, async () => {
          await leaveAccount(studio);
          await services.server.setServerAddress(serverAddress);
          await switchAccount(studio, () => {
            const origin = accountOrigin(services);
            const user = readCachedProfile(services.storage, origin);
            return { origin, user, scope: accountScope(origin, user?.id), epoch: studio.state.account.epoch + 1 };
          });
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
    }),

  /**
   * Deletes the account on the server and all that this device keeps for it. Refuses when it is no longer the account of `userId`,
   * for whom the dialog was opened and shows the message.
   */
  async onDelete(userId: string): Promise<void> {
    await changeAccount(studio, async () => {
      await studio.projects.closeProject();
      const context = studio.state.account;
      const isCurrent = () => studio.account.isAccountCurrent(context);
      studio.library.invalidateSync();
      await studio.library.waitForUploads();
      if (context.user?.id !== userId || !isCurrent()) throw new Error('Аккаунт изменился. Повторите удаление.');
      await deleteOnServer(studio, userId);

      const guest = { ...context, user: null, scope: guestScope, epoch: context.epoch + 1 };
      const isSwitched = await switchAccount(studio, () => (isCurrent() ? guest : null));
      if (isSwitched) {
        writeCachedProfile(studio.services.storage, context.origin, null);
        studio.store.setState({ refreshGeneration: studio.state.refreshGeneration + 1 });
      }
      // If the studio noticed by itself that nobody is signed in any more, the device still has to be cleaned.
      await cleanDevice(studio, { origin: context.origin, userId });
      if (!studio.account.isAccountCurrent(guest)) return false;
      await studio.account.loadLocalProjects(guest);
      studio.pages.closeOverlay('settingsDetail');
      studio.pages.notify('Аккаунт удалён');
      return true;
    });
  },
});

const signedOutWithWork =
  'Вы вышли из аккаунта. Часть ваших работ ещё не в облаке: она остаётся на этом устройстве, пока вы снова не войдёте здесь.';
