import { randomUUID } from 'node:crypto';
import { z } from 'zod';
import { Refusal } from '../answers/Refusal';
import type { Database } from '../database/openDatabase';

export interface VersionedItems {
  /** Writes the next version of an item, given the one that the change is based on. */
  upload(userId: string, id: string, base: number | undefined, write: (version: number) => void): Uploaded;
  /** Deletes an item at the version that the user saw, unless `check` refuses. One that is gone already counts as deleted. */
  remove(userId: string, id: string, base: number | undefined, check?: () => void): void;
}

/** What became of an upload. A device that knew all up to `earlierRevision` now knows all up to `revision`. */
export interface Uploaded {
  version: number;
  earlierRevision: string;
  revision: string;
}

/**
 * Projects and designs change by one rule: only whoever knows the current version may replace it.
 * The check, the change and the user's new revision are one transaction.
 */
export function versionedItems(database: Database, table: 'projects' | 'designs'): VersionedItems {
  const readVersion = database
    .prepare<[string, string], number>(`SELECT version FROM ${table} WHERE userId = ? AND id = ?`)
    .pluck();
  const removeItem = database.prepare(`DELETE FROM ${table} WHERE userId = ? AND id = ?`);
  const raiseRevision = database
    .prepare<[string], number>('UPDATE users SET revision = revision + 1 WHERE id = ? RETURNING revision')
    .pluck();

  function checkVersion(current: number, base = 0) {
    if (current !== base) throw otherVersion();
  }

  const upload = database.transaction<VersionedItems['upload']>((userId, id, base, write) => {
    const current = readVersion.get(userId, id) ?? 0;
    checkVersion(current, base);
    write(current + 1);
    const revision = Number(raiseRevision.get(userId));
    return { version: current + 1, earlierRevision: revisionName(revision - 1), revision: revisionName(revision) };
  });

  const remove = database.transaction<VersionedItems['remove']>((userId, id, base, check) => {
    const current = readVersion.get(userId, id);
    if (current === undefined) return;
    checkVersion(current, base);
    check?.();
    removeItem.run(userId, id);
    raiseRevision.get(userId);
  });

  return { upload: upload.immediate, remove: remove.immediate };
}

export const otherVersion = () => new Refusal(409, 'В облаке уже другая версия. Обновите список и повторите действие.');

/** What devices compare. With each start of the server all names are new, as its data may have come back from a backup and count again. */
export function revisionName(revision: number): string {
  return `${revision} ${serverStart}`;
}

const serverStart = randomUUID();

/** The version that a change is based on; 0, like none, means that there is none yet. */
export const baseVersion = z.int().min(0).optional();

export const deleteQuery = z.object({ version: z.coerce.number().int().min(0).optional() });

/** The form of every id that the studio gives. */
export const itemId = z.string().regex(/^[\w-]{1,100}$/);
