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
    studio.store.setState({
      account,
      works: [],
      savedWorks: [],
      ownWorks: [],
      nextWorks: { templates: null, saved: null, yours: null },
    });
    studio.account.clearAccountLists();
    studio.pages.closeOverlay('guestWork', 'packagePublish', 'workDetail', 'templatePublish', 'templatePicker');
    studio.community.forgetAccount();
  });
  return account !== null;
}
