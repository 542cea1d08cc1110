import { closeSync, fsyncSync, openSync, renameSync, rmSync } from 'node:fs';
import { resolve } from 'node:path';
import type { Database } from './openDatabase';

/**
 * Writes all data as they are at this moment into a file, in the place of an older copy. The studio may run meanwhile: it saves
 * on, and the copy doesn't begin anew because of that. Returns what to tell the owner.
 */
export function backUp(database: Database, path = ''): string {
  if (!path) throw new Error('Say into which file: backup FILE');
  if (resolve(path) === resolve(database.name)) throw new Error('These are the data themselves. Name another file.');
  const unfinished = `${path}.unfinished`;
  rmSync(unfinished, { force: true });
  try {
    database.prepare('VACUUM INTO ?').run(unfinished);
    const file = openSync(unfinished, 'r+');
    fsyncSync(file);
    closeSync(file);
    renameSync(unfinished, path);
  } finally {
    // Half a copy would keep the disk full that had no room for all of it.
    rmSync(unfinished, { force: true });
  }
  return `A copy of all data stands in ${resolve(path)}`;
}
