import { translate } from '../texts/translate';
import type { AccountUser } from './AccountUser';

/** The name under which others see somebody; `nameless` is what people without a name are called. */
export function authorDisplayName(
  { displayName, username }: Pick<AccountUser, 'username'> & { readonly displayName?: string | null },
  nameless = 'Автор Vux',
): string {
  return displayName?.trim() || (username ? `@${username}` : translate(nameless));
}
