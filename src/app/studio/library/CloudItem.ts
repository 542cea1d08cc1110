import type { AccountContext } from '../AccountContext';

/** A project or design on its way to the account that it belongs to. */
export interface CloudItem {
  id: string;
  context: AccountContext;
  userId: string;
  /** Whether it should still be sent. */
  isLive(): boolean;
}
