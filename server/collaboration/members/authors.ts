import type { PublicUser } from '#collaboration/session';

/** What a query about something that people wrote in a shared project reads of its author, who may be gone. */
export const authorColumns = 'authorId, displayName, username, avatarUrl';

export interface AuthorRow {
  authorId: string;
  displayName: string | null;
  username: string | null;
  avatarUrl: string | null;
}

/** The row with its author as one record. Whoever has no account any more is "deleted". */
export function withAuthor<Row extends AuthorRow>({ authorId, displayName, username, avatarUrl, ...row }: Row) {
  const author: PublicUser = { id: displayName === null ? 'deleted' : authorId, displayName, username, avatarUrl };
  return { ...row, author };
}
