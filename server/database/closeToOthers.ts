import { chmodSync, mkdirSync, readdirSync, statSync } from 'node:fs';
import { join } from 'node:path';

/**
 * Makes the data folder if it isn't there, and lets nobody else on this machine read what it has. A folder with other things in it stays
 * open, since these may be for others.
 */
export function closeToOthers(dataFolder: string): void {
  mkdirSync(dataFolder, { recursive: true, mode: 0o700 });
  // Windows has no such rights, and refuses to set any while a studio works with the files.
  if (process.platform === 'win32') return;
  const names = readdirSync(dataFolder);
  const own = names.filter((name) => ownNames.test(name)).map((name) => join(dataFolder, name));
  for (const path of own.length === names.length ? [...own, dataFolder] : own) {
    const mode = statSync(path, { throwIfNoEntry: false })?.mode ?? 0;
    if (mode & othersRights) chmodSync(path, mode & ~othersRights & 0o777);
  }
}

const othersRights = 0o077;

/** The database, copies of it, and what stands beside them. */
const ownNames = /\.sqlite(-\w+|\.unfinished)?$|^(server-lock|reserve|review)$/;
