import type { CommunityWork } from '#cloud';
import type { AccountUser } from '#platform';
import type { AccountContext } from '../AccountContext';
import { emptyAccountLists } from '../initialState';
import type { Studio } from '../Studio';
import { accountOrigin } from './accountOrigin';
import { writeCachedProfile } from './cachedProfile';
import { createAccountChanges } from './createAccountChanges';
import { createAccountRefresh } from './createAccountRefresh';
import { createActivityCheck } from './createActivityCheck';
import { createSignIn } from './createSignIn';

export type Account = ReturnType<typeof createAccount>;

export function createAccount(studio: Studio) {
  const { store, services } = studio;

  /** Whether results for this context may still be used. */
  function isAccountCurrent({ scope, epoch, origin }: AccountContext): boolean {
    const { account } = studio.state;
    return account.scope === scope && account.epoch === epoch && accountOrigin(services) === origin;
  }

  return {
    ...createSignIn(studio),
    ...createAccountChanges(studio),
    ...createAccountRefresh(studio),
    checkAccountActivity: createActivityCheck(studio),
    isAccountCurrent,
    /** A test for a screen: true for as long as the account and the user of this moment stay the same. */
    watchAccount(): () => boolean {
      const { account } = studio.state;
      return () => isAccountCurrent(account) && studio.state.account.user?.id === account.user?.id;
    },
    /** Fills the settings' address field. */
    typeServerAddress: (serverAddress: string) => store.setState({ serverAddress }),
    /** Takes over the signed-in user's new profile, also as the author of the works shown. */
    onUserChanged(user: AccountUser): void {
      const { account, works, savedWorks, ownWorks } = studio.state;
      if (account.user?.id !== user.id || !isAccountCurrent(account)) return;
      const withAuthor = (listed: CommunityWork[]) =>
        listed.map((work) => (work.author.id === user.id ? { ...work, author: user } : work));
      store.setState({
        account: { ...account, user },
        works: withAuthor(works),
        savedWorks: withAuthor(savedWorks),
        ownWorks: withAuthor(ownWorks),
      });
      writeCachedProfile(services.storage, account.origin, user);
    },
    /** Forgets everything listed for the account. */
    clearAccountLists(): void {
      studio.library.invalidateSync();
      store.setState(emptyAccountLists());
      studio.pages.closeOverlay('deleteTarget');
    },
  };
}
