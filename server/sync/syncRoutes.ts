import { z } from 'zod';
import { forEveryone, forUsers } from '../answers/Route';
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
  const wasHere = database
    .prepare<{ ownerId: string; id: string; state: string }, 1>(`
      SELECT 1 FROM projectVersions WHERE userId = $ownerId AND id = $id AND checksum = $state
      UNION ALL SELECT 1 FROM designStates WHERE userId = $ownerId AND id = $id AND updatedAt = $state LIMIT 1`)
    .pluck();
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
    // A full device asks before it gives up copies that belong to others: the data may have come back from a backup that lacks them.
    forEveryone('POST /api/sync/held', { body: copiesOfOthers }, ({ body: { ownerId, states } }) => ({
      held: Object.keys(states).filter((id) => wasHere.get({ ownerId, id, state: states[id] })),
    })),
  ];
}

const editedItem = z.object({ kind: z.enum(['project', 'design']), id: itemId, from: z.string() });

/** By the ids of somebody's projects or designs: the checksum of a project, the date of a design. */
const copiesOfOthers = z.object({ ownerId: z.string(), states: z.record(z.string(), z.string()) });
