import { ExpiringMap } from '../../accounts/ExpiringMap';
import { giveBackDisk, takeDisk } from '../../answers/currentVisit';
import { Refusal } from '../../answers/Refusal';
import type { Database } from '../../database/openDatabase';
import type { UnusedPictures } from '../pictures/unusedPictures';
import { entrySize } from './projectLog';

export interface SharedSpace {
  /** Bytes of a room with all that is kept in it. */
  sizeOf(roomId: string): number;
  /** Refuses to store more bytes in a room when its owner's shared projects have no place left. */
  check(roomId: string, more: number): void;
  /**
   * The same, but pictures that nothing shows go first. Not for a change: it may bring one of them back. `counted` are the bytes that the
   * user hasn't stored before.
   */
  makeSpace(roomId: string, more: number, counted?: number): void;
  /** Refuses to archive a project for which its owner's archive has no place left, or what others have from there. */
  checkArchive(roomId: string): void;
  /**
   * Makes space for a state that somebody keeps under the id. A member also gets it as a project of its own when the shared one ends for
   * them, which has the pictures `hashes`: that counts, too.
   */
  keep(roomId: string, id: string, bytes: number, hashes?: readonly string[]): void;
  /** The state is gone that the user had kept under the id. */
  forget(id: string, userId: string, bytes: number): void;
}

/** Bytes of all shared projects of one owner, with their pictures and all that is kept beside them. The archive may have as many again. */
const largestSpace = 2 * 1024 * 1024 * 1024;

const dayMs = 24 * 60 * 60 * 1000;

/** A picture arrives before the change that shows it. */
const arrivalMs = 10 * 60 * 1000;

export function createSharedSpace(database: Database, unused: UnusedPictures, mostBytes = largestSpace): SharedSpace {
  const measure = (rooms: string) =>
    database
      .prepare<[string], number>(`
        WITH measured AS (SELECT id FROM rooms WHERE ${rooms})
        SELECT
          (SELECT total(size) FROM roomPictures WHERE roomId IN measured) +
          (SELECT total(length(project)) FROM roomSnapshots WHERE roomId IN measured) +
          (SELECT total(length(project)) FROM roomCheckpoints WHERE roomId IN measured) +
          (SELECT total(length(savedLayer)) FROM roomVariants WHERE roomId IN measured) +
          (SELECT ${entrySize} * count(*) FROM roomOperations WHERE roomId IN measured)`)
      .pluck();
  const sameOwner = 'ownerId = (SELECT ownerId FROM rooms WHERE id = ?)';
  const inUse = measure(`${sameOwner} AND isArchived = 0`);
  const archived = measure(`${sameOwner} AND isArchived = 1`);
  const ofRoom = measure('id = ?');
  const given = database
    .prepare<[string], number>(`SELECT total(length(project)) FROM givenProjects WHERE ${sameOwner}`)
    .pluck();
  const measureCopy = database
    .prepare<[object], number>(`
      SELECT (SELECT total(length(project)) FROM roomSnapshots WHERE roomId = @roomId) +
        (SELECT total(size) FROM roomPictures
          WHERE roomId = @roomId AND sha256 IN (SELECT value FROM json_each(@hashes)))`)
    .pluck();
  const listFullest = database
    .prepare<[string], string>(`
      SELECT roomId FROM roomPictures JOIN rooms ON id = roomId
      WHERE ${sameOwner} AND isArchived = 0 GROUP BY roomId ORDER BY total(size) DESC`)
    .pluck();
  /** Rooms in which there was nothing to remove a moment ago. Looking takes a while. */
  const searched = new ExpiringMap<true>(arrivalMs);
  /** Bytes that were counted for the copies of what was kept today, by its id. */
  const copies = new ExpiringMap<number>(dayMs);

  const hasRoom = (roomId: string, more: number) => Number(inUse.get(roomId)) + more <= mostBytes;

  function check(roomId: string, more: number, counted = more): void {
    if (!hasRoom(roomId, more))
      throw new Refusal(413, 'Совместные проекты владельца заняли всё место на сервере. Удалите контрольные версии.');
    takeDisk(counted);
  }

  function makeSpace(roomId: string, more: number, counted?: number): void {
    if (!hasRoom(roomId, more)) {
      const rooms = listFullest.all(roomId).filter((id) => !searched.get(id));
      for (const id of rooms.slice(0, mostSearches)) {
        unused.dropStored(id, Date.now() - arrivalMs);
        searched.set(id, true);
        if (hasRoom(roomId, more)) break;
      }
    }
    check(roomId, more, counted);
  }

  return {
    sizeOf: (roomId) => Number(ofRoom.get(roomId)),
    check,
    makeSpace,
    checkArchive(roomId) {
      if (Number(archived.get(roomId)) + Number(ofRoom.get(roomId)) > mostBytes)
        throw new Refusal(413, 'В архиве нет места. Откройте в нём ненужные проекты и удалите их.');
      if (Number(given.get(roomId)) + Number(ofRoom.get(roomId)) > mostBytes)
        throw new Refusal(
          413,
          'Копии ваших прежних проектов у их участников заняли всё место. Удалите участников этого проекта, потом архивируйте его.',
        );
    },
    keep(roomId, id, bytes, hashes) {
      const copy = hashes ? Number(measureCopy.get({ roomId, hashes: JSON.stringify(hashes) })) : 0;
      makeSpace(roomId, bytes, bytes + copy);
      copies.set(id, copy);
    },
    forget(id, userId, bytes) {
      giveBackDisk(userId, bytes + (copies.get(id) ?? 0));
      copies.delete(id);
    },
  };
}

/** At once, since everybody waits meanwhile. The next try goes on with the others. */
const mostSearches = 10;
