import type { AccountUser } from '#platform';

/** Which server and which account the studio works for. Every change installs a new record. */
export interface AccountContext {
  /** The server's origin, or the page's own when no server is set. */
  origin: string;
  user: AccountUser | null;
  /** Where this account's projects are kept on the device; follows from `origin` and the user. */
  scope: string;
  /** Grows by 1 on every change of account, so that results of an earlier one can be told and dropped. */
  epoch: number;
}

/** The key of screens that belong to one account: a new one means that they are made anew. */
export function identityOf({ origin, scope, epoch }: AccountContext): string {
  return `${origin}:${scope}:${epoch}`;
}
