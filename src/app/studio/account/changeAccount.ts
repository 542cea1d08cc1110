import type { AccountContext } from '../AccountContext';
import type { Studio } from '../Studio';
import { hasUnsentWork } from './hasUnsentWork';

/**
 * Runs a change of account, which tells at its end whether it came through.
 * If it didn't, or nothing is known of the server yet, the account is refreshed: projects are synced again only after that.
 */
export async function changeAccount(studio: Studio, change: () => Promise<boolean>): Promise<void> {
  let isDone = false;
  studio.store.setState({ isAccountChanging: true });
  try {
    isDone = await change();
  } finally {
    studio.store.setState({ isAccountChanging: false });
    const { refreshGeneration, completedGeneration, isOnline } = studio.state;
    // The change may have ended the refresh that was finding out how to sign in here.
    if (!(isDone && isOnline) && refreshGeneration !== completedGeneration)
      studio.account.refreshAccount().catch(studio.pages.notifyFailure);
  }
}

/** The first step of every change: closes what is open, sends what the cloud lacks where that is possible, drops what runs for the account as it was, and waits until nothing is written for it. */
export async function leaveAccount(studio: Studio): Promise<AccountContext> {
  await studio.projects.closeProject();
  // A comparison may wait for half a minute on a network that hangs, and whoever leaves with all in the cloud needs none.
  const isUnsent = await hasUnsentWork(studio, studio.state.account).catch(() => true);
  if (isUnsent) await studio.library.forceSync(studio.state.account).catch(() => {});
  let context = studio.state.account;
  await studio.projects.closeProject(() => {
    const { account, refreshGeneration } = studio.state;
    context = { ...account, epoch: account.epoch + 1 };
    studio.store.setState({ account: context, refreshGeneration: refreshGeneration + 1 });
  });
  await studio.library.waitForUploads();
  return context;
}
