import { closeSync, existsSync, openSync, readSync, rmSync } from 'node:fs';

/**
 * Removes a journal that lies beside a database to which it doesn't belong: the database is a copy that `backup` has written, and the journal is what a
 * killed studio has left of the data before. SQLite would write it into the copy, page by page. The journal of a killed studio's own data stays, since it
 * has the newest of them.
 */
export function dropForeignJournal(databasePath: string): void {
  // First: a studio that opens the copy at this moment makes its own once the file says so.
  const journal = ['-wal', '-shm'].map((end) => databasePath + end).filter((path) => existsSync(path));
  if (!journal.length || hasOwnJournal(databasePath)) return;
  for (const path of journal) rmSync(path, { force: true });
}

/** Whether the file says that it may have one, as it does from the first moment in which a studio works with it. */
function hasOwnJournal(databasePath: string): boolean {
  const start = Buffer.alloc(writeVersionAt + 1);
  let file: number;
  try {
    file = openSync(databasePath, 'r');
  } catch {
    return true; // where there is no file, or none that can be read, whoever opens the database says so
  }
  const length = readSync(file, start);
  closeSync(file);
  return length < start.length || start[writeVersionAt] !== withoutJournal;
}

/** The place of a byte that SQLite's file format calls the write version: 1 for files that change in place, 2 for those with a journal beside them. */
const writeVersionAt = 18;

const withoutJournal = 1;
