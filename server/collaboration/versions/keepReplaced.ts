import { randomUUID } from 'node:crypto';
import { packText, packTextSync } from '../../answers/packedText';
import type { Database } from '../../database/openDatabase';
import type { SharedProjects } from '../projects/sharedProjects';
import type { SharedSpace } from '../projects/sharedSpace';

/** Prepares a checkpoint of a shared project before somebody replaces it. The result writes that, as the project is by then. */
export type KeepReplaced = (roomId: string, authorId: string, name: string) => Promise<() => void>;

/** They come by themselves, so they also have to go by themselves. */
const mostKept = 5;

export function createKeepReplaced(database: Database, projects: SharedProjects, space: SharedSpace): KeepReplaced {
  // Whoever tries again after a failure keeps the same state once.
  const makeRoom = database.prepare<
    { roomId: string; revision: number },
    { id: string; authorId: string; bytes: number }
  >(`
    DELETE FROM roomCheckpoints WHERE roomId = @roomId AND isAutomatic = 1 AND isRegular = 0 AND (revision = @revision OR id NOT IN (
      SELECT id FROM roomCheckpoints WHERE roomId = @roomId AND isAutomatic = 1 AND isRegular = 0 ORDER BY rowid DESC LIMIT ${mostKept - 1}
    )) RETURNING id, authorId, length(project) AS bytes`);
  const add = database.prepare(`
    INSERT INTO roomCheckpoints (id, roomId, name, authorId, createdAt, revision, pictures, project, isAutomatic)
    VALUES (@id, @roomId, @name, @authorId, @createdAt, @revision, @pictures, @project, 1)`);

  return async (roomId, authorId, name) => {
    const prepared = projects.encoded(roomId);
    const preparedText = await packText(JSON.stringify(prepared.project));
    return database.transaction(() => {
      const { revision, project, hashes } = projects.encoded(roomId);
      // In a class somebody always goes on meanwhile.
      const packed = revision === prepared.revision ? preparedText : packTextSync(JSON.stringify(project));
      for (const former of makeRoom.all({ roomId, revision })) space.forget(former.id, former.authorId, former.bytes);
      const [id, createdAt, pictures] = [randomUUID(), new Date().toISOString(), JSON.stringify(hashes)];
      space.keep(roomId, id, packed.length);
      add.run({ id, roomId, name, authorId, createdAt, revision, pictures, project: packed });
    }).immediate;
  };
}
