import type { PublicUser } from '#collaboration/session';
import { translate } from '#platform';

export interface SavedState {
  readonly name: string;
  readonly author: PublicUser;
  readonly isAutomatic?: 0 | 1;
}

/** What a checkpoint or variant is called. Where nobody has named it, or their account has ended, the server did so in the language of all texts. */
export function savedName({ name, author, isAutomatic }: SavedState): string {
  return isAutomatic || author.id === 'deleted' ? translate(name) : name;
}
