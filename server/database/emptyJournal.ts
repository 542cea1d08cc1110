import type { Database } from './openDatabase';

/** Takes out of the journal what has gone from the data. While a backup reads it, the next one who asks does so: nobody waits for that. */
export function emptyJournal(database: Database): void {
  const patience = database.pragma('busy_timeout', { simple: true });
  database.pragma('busy_timeout = 0');
  try {
    database.pragma('wal_checkpoint(TRUNCATE)');
  } finally {
    database.pragma(`busy_timeout = ${patience}`);
  }
}
