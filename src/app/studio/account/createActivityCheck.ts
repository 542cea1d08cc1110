import type { Studio } from '../Studio';
import { showSignedIn } from './signedIn';

/** The least time between the starts of two checks. */
const shortestPauseMs = 1200;

/** Makes the check with which the studio finds out that somebody signed in or out elsewhere, and sends what waits to be uploaded. */
export function createActivityCheck(studio: Studio): () => Promise<void> {
  const { clock, surroundings } = studio.services;
  let isChecking = false;
  let lastStart = Number.NEGATIVE_INFINITY;
  return async () => {
    if (!surroundings.isVisible() || isChecking || clock.now() - lastStart < shortestPauseMs) return;
    isChecking = true;
    lastStart = clock.now();
    try {
      await checkActivity(studio);
    } catch {
      // The next check tries again, and what the user started tells about itself.
    } finally {
      isChecking = false;
    }
  };
}

async function checkActivity(studio: Studio): Promise<void> {
  const { account, library, services } = studio;
  const known = studio.state;
  // Whoever comes back is about to go on with what is open.
  library.renewOpen();
  const user = await services.server.loadSessionUser();
  if (studio.state.refreshGeneration !== known.refreshGeneration) return;
  if (user?.id !== known.account.user?.id || !studio.state.isOnline) {
    await account.refreshAccount();
    if (user && user.id !== known.account.user?.id && studio.state.account.user?.id === user.id)
      await showSignedIn(studio);
  }
  if (!user || studio.state.account.user?.id !== user.id) return;
  await library.sync();
  if (!known.isCloudReachable) library.renewOpen();
  const { openWork, page, activeDesignId } = studio.state;
  if (openWork) {
    if (!openWork.session) await library.queueCloudUpload(openWork.project.id, openWork.context);
  } else if (page === 'design' && activeDesignId) {
    await library.queueCloudUpload(activeDesignId, studio.state.account, true);
  }
}
