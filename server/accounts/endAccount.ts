import type { Database } from '../database/openDatabase';

/**
 * Deletes an account with all that it has on the server, and overwrites its address and the hash of its password in the file. Its works are left to be
 * overwritten by what others save: everybody would wait while that is done at once, and a full disk has no room for it.
 */
export function endAccount(database: Database, userId: string): void {
  const end = database.transaction(() => {
    for (const works of ownWorks) database.prepare(`DELETE FROM ${works} = ?`).run(userId);
    database.pragma('secure_delete = ON');
    database.prepare('DELETE FROM users WHERE id = ?').run(userId);
  });
  try {
    end.immediate();
  } finally {
    database.pragma('secure_delete = FAST');
  }
}

const ownWorks = [
  'projects WHERE userId',
  'designs WHERE userId',
  'publications WHERE authorId',
  'rooms WHERE ownerId',
];
