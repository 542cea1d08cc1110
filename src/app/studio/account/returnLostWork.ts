import { z } from 'zod';
import { accountScope } from '../../device/LocalProjectRecord';
import type { Studio } from '../Studio';
import type { StudioServices } from '../StudioServices';
import { isAccountThere } from './accountDeletion';

/**
 * Gives the signed-in user the work that this device has of an earlier account of theirs which the server doesn't know any more: its data
 * may have come back from an older backup. The same e-mail address tells that it is theirs; the device notes a hash of it for each account.
 * What this account has from before its server got another address comes along, too.
 */
export async function returnLostWork(studio: Studio): Promise<void> {
  const { account, library, pages, rooms, services } = studio;
  const context = studio.state.account;
  const { origin, user } = context;
  if (!user?.emailHash) return;
  const noted = readAccounts(services.storage);
  const own = { origin, userId: user.id, emailHash: user.emailHash };
  if (!noted.some((each) => isSameAccount(each, own) && each.emailHash === own.emailHash))
    noteAccounts(services.storage, [...noted.filter((each) => !isSameAccount(each, own)), own]);

  const addresses = [origin, ...services.earlierOrigins(origin)];
  for (const earlier of noted) {
    const isTheirs = addresses.includes(earlier.origin) && earlier.emailHash === own.emailHash;
    if (isSameAccount(earlier, own) || !isTheirs) continue;
    const isReplaced = earlier.userId === user.id || (await isAccountThere(services, earlier.userId)) === false;
    if (!isReplaced || !account.isAccountCurrent(context)) continue;
    const { moveCollaborationCache } = await rooms.load('collaboration');
    const moved = await Promise.allSettled([
      moveCollaborationCache(earlier, own),
      library.takeWork(accountScope(earlier.origin, earlier.userId), context),
    ]);
    // What is still there comes along with the next visit.
    for (const each of moved) if (each.status === 'rejected') throw each.reason;
    const others = readAccounts(services.storage).filter((each) => !isSameAccount(each, earlier));
    noteAccounts(services.storage, others);
    const hasWork = moved.some((each) => each.status === 'fulfilled' && each.value);
    if (hasWork && account.isAccountCurrent(context)) pages.notify('Ваши прежние работы снова в аккаунте');
  }
}

function isSameAccount(a: NotedAccount, b: NotedAccount): boolean {
  return a.origin === b.origin && a.userId === b.userId;
}

function readAccounts(storage: StudioServices['storage']): NotedAccount[] {
  try {
    return z.array(notedAccount).parse(JSON.parse(storage.getItem(accountsKey) ?? '[]'));
  } catch {
    return [];
  }
}

function noteAccounts(storage: StudioServices['storage'], accounts: NotedAccount[]): void {
  try {
    storage.setItem(accountsKey, JSON.stringify(accounts));
  } catch {
    // The next visit notes it, when there is room again.
  }
}

const accountsKey = 'vux-accounts-here:v1';

type NotedAccount = z.infer<typeof notedAccount>;

const notedAccount = z.object({ origin: z.string(), userId: z.string(), emailHash: z.string() });
