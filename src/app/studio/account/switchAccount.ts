import type { AccountContext } from '../AccountContext';
import type { Studio } from '../Studio';

/**
 * Closes what is open and installs another account in the same step, forgetting all that was shown of the last.
 * `next` is asked at that moment; with null the account stays, and the result is false.
 */
export async function switchAccount(studio: Studio, next: () => AccountContext | null): Promise<boolean> {
  let account: AccountContext | null = null;
  await studio.projects.closeProject(() => {
    account = next();
    if (!account) return;
    studio.store.setState({ account, works: [], savedWorks: [] });
    clearAccountLists(studio);
    studio.pages.closeOverlay('packagePublish', 'workDetail', 'templatePublish', 'templatePicker');
    studio.community.forgetAccount();
  });
  return account !== null;
}

/** Forgets everything listed for the account. */
export function clearAccountLists(studio: Studio): void {
  studio.library.invalidateSync();
  studio.store.setState({
    activeDesignId: null,
    projects: [],
    areProjectsListed: false,
    isCloudListed: false,
    hasGuestProjects: false,
    conflictIds: new Set(),
    cloudDesigns: null,
    openProjectMenu: null,
  });
  studio.pages.closeOverlay('deleteTarget');
}
