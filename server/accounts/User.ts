/** The signed-in user, as the studio knows them. */
export interface User extends Author {
  bio: string;
  /** A Telegram name in lower case, or empty. */
  telegramChannel: string;
}

/** Who made a publication. */
export interface Author {
  id: string;
  displayName: string;
  username: string | null;
  avatarUrl: string | null;
}

/** The columns of a `User` in the table users. */
export const userColumns = 'users.id, username, avatarUrl, displayName, bio, telegramChannel';
