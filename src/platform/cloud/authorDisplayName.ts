import { translate } from '../texts/translate';
import type { AccountUser } from './AccountUser';

/** The name under which a creator is shown. */
export function authorDisplayName({ displayName, username }: Pick<AccountUser, 'displayName' | 'username'>): string {
  return displayName?.trim() || (username ? `@${username}` : translate('Автор Vux'));
}
