import { forUsers } from '../answers/Route';
import type { Database } from '../database/openDatabase';
import { revisionName } from './versionedItems';

/** Tells devices whether anything changed since they last looked, and that this server takes fields which others may refuse. */
export function syncRoutes(database: Database) {
  const readRevision = database.prepare<[string], number>('SELECT revision FROM users WHERE id = ?').pluck();
  return [
    forUsers('GET /api/sync', {}, ({ user }) => ({
      revision: revisionName(Number(readRevision.get(user.id))),
      userId: user.id,
      // Answers about designs have no room for such a sign.
      takesMore: true,
    })),
  ];
}
