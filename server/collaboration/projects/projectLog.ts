import type { AnimationProject } from '#animation/document';
import { type CollaborationChange, type CollaborationOperation, rememberedOperations } from '#collaboration/document';
import { takeDisk } from '../../answers/currentVisit';
import { packText, packTextSync, unpackText } from '../../answers/packedText';
import type { Database } from '../../database/openDatabase';

/** What somebody did, on its way into the history. Without changes it is a snapshot that says what came of it. */
export interface LogEntry extends Pick<CollaborationOperation, 'id' | 'label' | 'undoOf'> {
  authorId: string;
  revision: number;
  changes?: readonly CollaborationChange[];
}

/** All projects here have references in place of their pictures. */
export interface ProjectLog {
  /** The last snapshot, and the changes of each operation since. */
  read(roomId: string): {
    revision: number;
    project: AnimationProject;
    length: number;
    changes: CollaborationChange[][];
  };
  /** The revision that the operation made, if it was accepted. */
  find(roomId: string, operationId: string): number | undefined;
  /** The id of the operation that made the revision. */
  operationAt(roomId: string, revision: number): string | undefined;
  /** The ids of the operations before a revision, the oldest first, as far back as pages remember them. */
  operationsBefore(roomId: string, revision: number): string[];
  /** Writes down an operation and gives the length of its text. Belongs into a transaction, as does `writeSnapshot`. */
  add(roomId: string, entry: LogEntry, title: string): number;
  writeSnapshot(roomId: string, revision: number, project: AnimationProject): void;
  /** Whether it would take long to read the project. */
  isLong(roomId: string): boolean;
  /** Writes a snapshot that is packed beside other work. `onWritten` belongs to the same transaction. */
  shorten(roomId: string, revision: number, project: AnimationProject, onWritten: () => void): Promise<void>;
}

/** What the history calls operations of which only the ids came back after a backup. It doesn't show them. */
export const lostLabel = '';

/** Operations, and letters of their changes, after which the whole project is written anew. */
const longestLog = 50;
const largestLog = 2_000_000;

/** Bytes that each operation takes for good, roughly: it stays in the history. */
export const entrySize = 250;

/** How often in a row the same step can be undone and done again before the history loses count. */
const mostUndone = 1000;

/** A snapshot of each shared project and all operations since, so that a small change of a large project is a small write. */
export function createProjectLog(database: Database): ProjectLog {
  const writeSnapshot = database.prepare('REPLACE INTO roomSnapshots (roomId, revision, project) VALUES (?, ?, ?)');
  const findSnapshot = database.prepare<[string], { revision: number; project: Buffer }>(
    'SELECT revision, project FROM roomSnapshots WHERE roomId = ?',
  );
  const findRevision = database
    .prepare<[string], number>('SELECT revision FROM roomSnapshots WHERE roomId = ?')
    .pluck();
  const measureSnapshot = database
    .prepare<[string], number>('SELECT length(project) FROM roomSnapshots WHERE roomId = ?')
    .pluck();
  const listChanges = database
    .prepare<[string, number], string>(
      'SELECT changes FROM roomOperations WHERE roomId = ? AND revision > ? ORDER BY revision',
    )
    .pluck();
  const measure = database.prepare<[string, number], { count: number; length: number }>(
    'SELECT count(*) AS count, total(length(changes)) AS length FROM roomOperations WHERE roomId = ? AND revision > ?',
  );
  const dropChanges = database.prepare(
    'UPDATE roomOperations SET changes = NULL WHERE roomId = ? AND revision > ? AND revision <= ?',
  );
  const find = database
    .prepare<[string, string], number>('SELECT revision FROM roomOperations WHERE roomId = ? AND id = ?')
    .pluck();
  const findId = database
    .prepare<[string, number], string>('SELECT id FROM roomOperations WHERE roomId = ? AND revision = ?')
    .pluck();
  const listIds = database
    .prepare<[string, number], string>(
      `SELECT id FROM roomOperations WHERE roomId = ? AND revision < ? ORDER BY revision DESC LIMIT ${rememberedOperations}`,
    )
    .pluck();
  const add = database.prepare(`
    INSERT INTO roomOperations (roomId, revision, id, authorId, createdAt, label, undoOf, changes)
    VALUES (@roomId, @revision, @id, @authorId, @createdAt, @label, @undoOf, @changes)`);
  const raiseRevision = database.prepare('UPDATE rooms SET revision = ?, title = ?, updatedAt = ? WHERE id = ?');
  const setUndone = database.prepare<[number, string, string, number], { undoOf: string | null; revision: number }>(
    'UPDATE roomOperations SET isUndone = ? WHERE roomId = ? AND id = ? AND revision < ? RETURNING undoOf, revision',
  );

  /** Whoever takes back an undoing does the first thing again. Only what was there before can be taken back. */
  function markUndone(roomId: string, { undoOf, revision }: Pick<LogEntry, 'undoOf' | 'revision'>): void {
    let last = { undoOf: undoOf ?? null, revision };
    for (let step = 1; last.undoOf && step <= mostUndone; step++) {
      const found = setUndone.get(step % 2, roomId, last.undoOf, last.revision);
      if (!found) return;
      last = found;
    }
  }

  /** Operations stay in the history; what they changed is in the snapshot now. */
  function replaceSnapshot(roomId: string, revision: number, packed: Buffer): void {
    const earlier = findRevision.get(roomId) ?? 0;
    const replaced = (measureSnapshot.get(roomId) ?? 0) + (measure.get(roomId, earlier)?.length ?? 0);
    takeDisk(packed.length - replaced);
    writeSnapshot.run(roomId, revision, packed);
    dropChanges.run(roomId, earlier, revision);
  }

  return {
    read(roomId) {
      const snapshot = findSnapshot.get(roomId);
      if (!snapshot) throw new Error(`There is no shared project ${roomId}.`);
      const text = unpackText(snapshot.project);
      const changes = listChanges.all(roomId, snapshot.revision).map((each) => JSON.parse(each));
      return { revision: snapshot.revision, project: JSON.parse(text), length: text.length, changes };
    },
    find: (roomId, operationId) => find.get(roomId, operationId),
    operationAt: (roomId, revision) => findId.get(roomId, revision),
    operationsBefore: (roomId, revision) => listIds.all(roomId, revision).reverse(),
    add(roomId, { changes: list, ...entry }, title) {
      const createdAt = new Date().toISOString();
      const changes = list ? JSON.stringify(list) : null;
      takeDisk(entrySize + (changes?.length ?? 0));
      add.run({ undoOf: null, ...entry, roomId, createdAt, changes });
      raiseRevision.run(entry.revision, title, createdAt, roomId);
      markUndone(roomId, entry);
      return changes?.length ?? 0;
    },
    writeSnapshot: (roomId, revision, project) =>
      replaceSnapshot(roomId, revision, packTextSync(JSON.stringify(project))),
    isLong(roomId) {
      const { count = 0, length = 0 } = measure.get(roomId, findRevision.get(roomId) ?? 0) ?? {};
      return count >= longestLog || length >= largestLog;
    },
    async shorten(roomId, revision, project, onWritten) {
      const packed = await packText(JSON.stringify(project));
      if (!database.open) return;
      database
        .transaction(() => {
          // Meanwhile the room may be gone, or have a later snapshot.
          if ((findRevision.get(roomId) ?? revision) >= revision) return;
          replaceSnapshot(roomId, revision, packed);
          onWritten();
        })
        .immediate();
    },
  };
}
