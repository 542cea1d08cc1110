import { createCollaboration } from '../collaboration/createCollaboration';
import { createBlockedAuthors } from '../community/blockedAuthors';
import { usedSpace } from '../database/freeSpace';
import type { Database } from '../database/openDatabase';
import { createProjectShelf } from '../projects/projectShelf';
import { endAccount } from './endAccount';
import { findByName } from './findByName';
import { createSessions } from './sessions';

/**
 * Ends an account for the studio's owner, who names it as the lists do, with all that it has on the server. The members of its shared
 * projects keep copies. Returns what to tell.
 */
export async function removeAccount(database: Database, name = ''): Promise<string> {
  const userId = name && findByName(database, name);
  if (!userId) throw new Error('Say whose account, as "space" names it: remove @NAME');
  const before = usedSpace(database);
  // First what nobody else has a part in: the copies may need its room.
  for (const things of ownThings) database.prepare(`DELETE FROM ${things} = ?`).run(userId);
  // From here on nobody changes what is copied. The studio may run meanwhile.
  database
    .prepare(
      `UPDATE roomMembers SET role = 'viewer' WHERE role = 'editor' AND roomId IN (SELECT id FROM rooms WHERE ownerId = ?)`,
    )
    .run(userId);
  const shared = createCollaboration(
    database,
    createSessions(database, false),
    createBlockedAuthors(database),
    createProjectShelf(database),
  );
  await shared.leaveCopies(userId);
  shared.end();
  endAccount(database, userId);
  const freed = Math.max(0, before - usedSpace(database)) / 1e6;
  return `The account has ended, which makes room for ${freed.toFixed(1)} MB.`;
}

const inOwnRooms = 'roomId IN (SELECT id FROM rooms WHERE ownerId = authorId) AND authorId';

const ownThings = [
  'sessions WHERE userId',
  'projects WHERE userId',
  'designs WHERE userId',
  'publications WHERE authorId',
  `roomCheckpoints WHERE ${inOwnRooms}`,
  `roomVariants WHERE ${inOwnRooms}`,
];
