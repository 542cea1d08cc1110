/*
 * Keeps a list for each user of the authors they have blocked, as pairs in one table, and joins it
 * with `users` to show names.
 */
import { Refusal } from '../answers/Refusal';
import type { Database } from '../database/openDatabase';

export interface BlockedAuthors {
  list(userId: string): { id: string; displayName: string; username: string | null }[];
  block(userId: string, authorId: string): void;
  unblock(userId: string, authorId: string): void;
}

/** The authors of whom a user doesn't want to see anything, neither in the community nor in discussions. */
export function createBlockedAuthors(database: Database): BlockedAuthors {
  const list = database.prepare<[string], { id: string; displayName: string; username: string | null }>(
    'SELECT id, displayName, username FROM blockedAuthors JOIN users ON id = authorId WHERE userId = ?',
  );
  // Selecting from `users` makes an unknown author insert nothing, without an error. A pair that
  // the table already holds is ignored likewise.
  const block = database.prepare(
    'INSERT OR IGNORE INTO blockedAuthors (userId, authorId) SELECT ?, id FROM users WHERE id = ?',
  );
  const unblock = database.prepare('DELETE FROM blockedAuthors WHERE userId = ? AND authorId = ?');

  return {
    list: (userId) => list.all(userId),
    block(userId, authorId) {
      // Refused before the table is touched, so nobody gets onto their own list.
      if (authorId === userId) throw new Refusal(400, 'Себя заблокировать нельзя.');
      block.run(userId, authorId);
    },
    unblock: (userId, authorId) => void unblock.run(userId, authorId),
  };
}
