import type { AccountUser } from '#platform';
import type { Studio } from '../Studio';
import { writeCachedProfile } from './cachedProfile';

/** Takes over the signed-in user's new profile, also as the author of the works shown. */
export function changeProfile(studio: Studio, user: AccountUser): void {
  const { account, works } = studio.state;
  if (account.user?.id !== user.id || !studio.account.isAccountCurrent(account)) return;
  studio.store.setState({
    account: { ...account, user },
    works: works.map((work) => (work.author.id === user.id ? { ...work, author: user } : work)),
  });
  writeCachedProfile(studio.services.storage, account.origin, user);
}
