import { closeSync, existsSync, fsyncSync, openSync, realpathSync, renameSync, rmSync, statSync } from 'node:fs';
import { dirname, resolve } from 'node:path';
import type { Database } from './openDatabase';

/**
 * Writes all data as they are at this moment into a file, in the place of an older copy. The studio may run meanwhile: it saves
 * on, and the copy doesn't begin anew because of that. Returns what to tell the owner.
 */
export function backUp(database: Database, file = ''): string {
  if (!file) throw new Error('Say into which file: backup FILE');
  const path = resolve(file);
  // Through a linked folder, or where capitals don't count, the same file has several names.
  if (existsSync(path) && realpathSync.native(path) === realpathSync.native(database.name))
    throw new Error('These are the data themselves. Name another file.');
  // Such a folder may be another disk that isn't there at the moment.
  if (!existsSync(dirname(path))) throw new Error(`There is no folder ${dirname(path)}.`);
  if (statSync(path, { throwIfNoEntry: false })?.isDirectory())
    throw new Error(`${path} is a folder. Name a file in it.`);
  const unfinished = `${path}.unfinished`;
  rmSync(unfinished, { force: true });
  try {
    database.prepare('VACUUM INTO ?').run(unfinished);
    const copy = openSync(unfinished, 'r+');
    fsyncSync(copy);
    closeSync(copy);
    renameSync(unfinished, path);
  } finally {
    // Half a copy would keep the disk full that had no room for all of it.
    rmSync(unfinished, { force: true });
  }
  return `A copy of all data stands in ${path}`;
}
