import { accountScope, guestScope } from '../../device/LocalProjectRecord';
import type { AccountContext } from '../AccountContext';
import { attempt } from '../attempt';
import { unreachableServerConfig } from '../initialState';
import { listDamage } from '../library/damagedProjects';
import { listSummaries } from '../library/listProject';
import type { Studio } from '../Studio';
import { finishDeletion } from './accountDeletion';
import { accountOrigin } from './accountOrigin';
import { askToReturn } from './askToReturn';
import { readCachedProfile, writeCachedProfile } from './cachedProfile';
import { noteEndedSession } from './endedSession';
import { returnLostWork } from './returnLostWork';
import { switchAccount } from './switchAccount';

export const createAccountRefresh = (studio: Studio) => ({
  /**
   * Asks the server who is signed in and follows it. Without an answer the studio keeps the account that it knows.
   * A newer refresh or another server ends this one. Fails only when the device can't save what is open or list its projects.
   */
  async refreshAccount(): Promise<void> {
    const { store, services } = studio;
    const generation = studio.state.refreshGeneration + 1;
    store.setState({ refreshGeneration: generation });
    studio.library.invalidateSync();
    const origin = accountOrigin(services);
    const isLatest = () => studio.state.refreshGeneration === generation && accountOrigin(services) === origin;

    const [session, config] = await Promise.allSettled([
      services.server.loadSessionUser(),
      services.server.loadServerConfig(),
    ]);
    if (!isLatest()) return;
    const hasSession = session.status === 'fulfilled';
    const user = hasSession ? (session.value ?? null) : knownUser(studio, origin);
    const scope = accountScope(origin, user?.id);
    const before = studio.state;
    const { account } = before;
    if (scope === account.scope && origin === account.origin) store.setState({ account: { ...account, user } });
    else {
      const nextAccount = () => ({ origin, user, scope, epoch: studio.state.account.epoch + 1 });
      if (!(await switchAccount(studio, () => (isLatest() ? nextAccount() : null)))) return;
      if (account.user && !user && origin === account.origin && !before.isAccountChanging)
        askToReturn(studio, before, account.user.id);
    }

    if (hasSession) {
      writeCachedProfile(services.storage, origin, user);
      if (user && studio.state.endedSession) noteEndedSession(studio, '');
      await finishDeletion(studio);
      if (!isLatest()) return;
    }
    store.setState({
      isCloudReachable: hasSession,
      isOnline: hasSession && config.status === 'fulfilled',
      serverConfig: config.status === 'fulfilled' ? config.value : unreachableServerConfig,
    });
    await studio.account.loadLocalProjects(studio.state.account);
    if (!isLatest()) return;
    store.setState({ completedGeneration: generation });
    attempt(studio, () => returnLostWork(studio));
  },

  /** Whether the cloud can be reached. A page that began without it asks once more, for what can't wait for the next regular check. */
  async findCloud(): Promise<boolean> {
    if (!studio.state.isCloudReachable) await studio.account.refreshAccount();
    return studio.state.isCloudReachable;
  },

  /** What the server allows, or asks of this user, may have changed since the page came. */
  async refreshServerConfig(): Promise<void> {
    const { account } = studio.state;
    const serverConfig = await studio.services.server.loadServerConfig().catch(() => undefined);
    if (serverConfig && studio.state.account === account) studio.store.setState({ serverConfig });
  },

  /** Lists the account's projects as this device holds them, unless the account changes meanwhile. */
  async loadLocalProjects(context: AccountContext): Promise<void> {
    const { refreshGeneration } = studio.state;
    const { device } = studio.services;
    for (;;) {
      const { projects } = studio.state;
      const summaries = await device.listProjectSummaries(context.scope);
      const hasGuestProjects = !!context.user && (await device.hasLocalProjects(guestScope));
      if (!studio.account.isAccountCurrent(context) || studio.state.refreshGeneration !== refreshGeneration) return;
      // A project that was saved during the reading may be missing in what was read.
      if (studio.state.projects !== projects) continue;
      studio.store.setState({
        ...listSummaries(summaries),
        ...listDamage(studio, context.scope),
        areProjectsListed: true,
        storageFailure: '',
        hasGuestProjects,
      });
      return;
    }
  },
});

function knownUser({ state, services }: Studio, origin: string) {
  if (services.server.hasEndedSession()) return null;
  return state.account.origin === origin ? state.account.user : readCachedProfile(services.storage, origin);
}
