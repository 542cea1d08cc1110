import { inPieces } from '../../answers/currentVisit';
import type { Database } from '../../database/openDatabase';

/**
 * Deletes the history of a shared project that is about to be deleted itself: after a year of work everybody would wait for seconds, were it to go at
 * once. The oldest goes first, and what the project is made of stays, so that it is whole if this is cut off. Nobody may edit it any more.
 */
export type ForgetHistory = (roomId: string) => Promise<void>;

export function createForgetHistory(database: Database): ForgetHistory {
  const dropOldest = database.prepare(`
    DELETE FROM roomOperations WHERE rowid IN (
      SELECT roomOperations.rowid FROM roomOperations JOIN roomSnapshots USING (roomId)
      WHERE roomId = ? AND roomOperations.revision <= roomSnapshots.revision ORDER BY roomOperations.revision LIMIT ${mostAtOnce})`);

  function* forget(roomId: string): Generator<void, void> {
    while (dropOldest.run(roomId).changes) yield;
  }

  return (roomId) => inPieces(forget(roomId));
}

const mostAtOnce = 1000;
