export interface AccountUser {
  id: string;
  username: string | null;
  avatarUrl: string | null;
  displayName?: string;
  bio?: string;
  telegramChannel?: string;
}
