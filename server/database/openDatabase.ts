import { join } from 'node:path';
import SqliteDatabase, { type Database } from 'better-sqlite3';
import { searchForm } from '#basics';
import { packTextSync } from '../answers/packedText';
import { dropForeignJournal } from './dropForeignJournal';
import { migrations } from './migrations';

export type { Database };

/** The database file in the data folder. */
export const databaseName = 'studio.sqlite';

/**
 * Opens the studio's one database file and brings its tables up to date.
 * With `isAlone` nobody else can open it meanwhile, and no file beside it has to grow for that. With `isAsItIs` the tables stay those of the
 * version that wrote them.
 * Whatever a finished transaction wrote is on the disk: neither a killed process nor a power cut takes it back.
 */
export function openDatabase(dataFolder: string, { isAlone = false, isAsItIs = false } = {}): Database {
  const path = join(dataFolder, databaseName);
  dropForeignJournal(path);
  const database = new SqliteDatabase(path);
  try {
    if (isAlone) database.pragma('locking_mode = EXCLUSIVE');
    database.pragma('journal_mode = WAL');
    database.pragma(`journal_size_limit = ${largestIdleJournal}`);
    database.pragma('synchronous = FULL');
    database.pragma('fullfsync = ON'); // on a Mac a plain sync leaves data in the drive's own cache
    database.pragma('foreign_keys = ON');
    database.pragma('secure_delete = FAST'); // overwrites what is deleted, where that takes nobody's time
    database.function('packed', (text) => packTextSync(String(text)));
    database.function('searchForm', { deterministic: true }, (text) => searchForm(String(text)));
    if (!isAsItIs) updateTables(database);
  } catch (failure) {
    database.close();
    if (!/^SQLITE_(CORRUPT|NOTADB)/.test(Object(failure).code)) throw failure;
    throw new Error(damageOf(dataFolder), { cause: failure });
  }
  return database;
}

/** What the studio's owner reads once a part of the data can't be read. */
export const damageOf = (dataFolder: string) =>
  `${join(dataFolder, databaseName)} is damaged. README.md tells how to go back to a backup.`;

/** Bytes. While a backup reads, the journal takes all that is written, and would stay as large for ever. */
const largestIdleJournal = 16 * 1024 * 1024;

/** Whether the tables are those that this version works with. */
export const isUpToDate = (database: Database) =>
  database.pragma('user_version', { simple: true }) === migrations.length;

/** Brings the tables up to date. */
export function updateTables(database: Database): void {
  // On a full disk not even the same number could be written again.
  if (isUpToDate(database)) return;
  const known = migrations.length;
  const update = database.transaction(() => {
    const done = database.pragma('user_version', { simple: true }) as number;
    if (done > known)
      throw new Error('The data folder was written by a newer version of the studio. Update the studio.');
    if (done) console.log('The data are from an earlier version of the studio, and are brought up to date…');
    for (const migration of migrations.slice(done)) database.exec(migration);
    database.pragma(`user_version = ${known}`);
  });
  update.immediate();
}
