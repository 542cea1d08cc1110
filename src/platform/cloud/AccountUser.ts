export interface AccountUser {
  id: string;
  username: string | null;
  avatarUrl: string | null;
  displayName?: string;
  bio?: string;
  telegramChannel?: string;
  /** Only the server tells it, and only to the user: the same e-mail address gives the same one again. */
  emailHash?: string;
}
