import { translate } from '../texts/translate';
import type { AccountUser } from './AccountUser';

/** The name under which others see somebody; `nameless` is what people without a name are called. */
export function authorDisplayName(
  { displayName, username }: Pick<AccountUser, 'username'> & { readonly displayName?: string | null },
  nameless = 'Автор Vux',
): string {
  // Many accents on one letter would reach over the names above and below.
  const name = displayName?.trim().replace(/(\p{M}{4})\p{M}+/gu, '$1');
  return name || (username ? `@${username}` : translate(nameless));
}
