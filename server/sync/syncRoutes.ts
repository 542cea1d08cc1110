import { z } from 'zod';
import { forUsers } from '../answers/Route';
import type { Database } from '../database/openDatabase';
import { itemId, revisionName } from './versionedItems';

/** Tells devices whether anything changed since they last looked, and that this server takes fields which others may refuse. */
export function syncRoutes(database: Database) {
  /** For how long the present version is here, if the one that `name` tells was, too. */
  const readAge = (table: 'projects' | 'designs', memory: string, name: string) =>
    database
      .prepare<[string, string, string], number>(`
        SELECT unixepoch() - memory.notedAt FROM ${table} JOIN ${memory} AS memory USING (userId, id, version)
        JOIN ${memory} AS earlier USING (userId, id)
        WHERE userId = ? AND id = ? AND earlier.${name} = ?
        ORDER BY memory.notedAt DESC LIMIT 1`)
      .pluck();
  const ages = {
    project: readAge('projects', 'projectVersions', 'checksum'),
    design: readAge('designs', 'designStates', 'updatedAt'),
  };
  const readRevision = database.prepare<[string], number>('SELECT revision FROM users WHERE id = ?').pluck();
  return [
    forUsers('GET /api/sync', {}, ({ user }) => ({
      revision: revisionName(Number(readRevision.get(user.id))),
      userId: user.id,
      // Answers about designs have no room for such a sign.
      takesMore: true,
      // Packed requests, and references in place of pictures that are here already.
      takesLess: true,
    })),
    // A device on which somebody went on without the newest version asks whether that was there before.
    forUsers('GET /api/sync/age', { query: editedItem }, ({ user, query: { kind, id, from } }) => ({
      seconds: ages[kind].get(user.id, id, from) ?? null,
    })),
  ];
}

const editedItem = z.object({ kind: z.enum(['project', 'design']), id: itemId, from: z.string() });
