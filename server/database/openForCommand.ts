import { type Database, isUpToDate, openDatabase, updateTables } from './openDatabase';
import { claimFolder } from './openServerData';
import type { SpaceReserve } from './spaceReserve';

/** Opens the data for what their owner says, also beside a running studio or on a full disk. */
export function openForCommand(command: string, dataFolder: string, reserve: SpaceReserve): Database {
  const database = openWithoutRoom(dataFolder);
  try {
    if (!asItIs.has(command)) reserve.support(() => updateUnlessOpen(database, dataFolder));
  } catch (failure) {
    database.close();
    throw failure;
  }
  return database;
}

/**
 * Commands that take data of an earlier version in the form that they have: a copy is the way back to that version, and on a full disk one asks who has
 * filled it.
 */
const asItIs: ReadonlySet<string> = new Set(['backup', 'space']);

/** Beside a running studio, or alone: that takes nothing of the disk, which may be full. */
function openWithoutRoom(dataFolder: string): Database {
  try {
    return openDatabase(dataFolder, { isAsItIs: true });
  } catch (failure) {
    if (!/^SQLITE_IOERR_SHM/.test(Object(failure).code)) throw failure;
    return openDatabase(dataFolder, { isAsItIs: true, isAlone: true });
  }
}

/** A studio of an earlier version that is at work with the data couldn't open them again. */
function updateUnlessOpen(database: Database, dataFolder: string): void {
  if (isUpToDate(database)) return;
  const release = claimFolder(
    dataFolder,
    'The studio that is open is of another version. Give it this command in its own folder, or end it first.',
  );
  try {
    updateTables(database);
  } finally {
    release();
  }
}
