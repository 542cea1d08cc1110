import { ExpiringMap } from '../../accounts/ExpiringMap';
import { takeDisk } from '../../answers/currentVisit';
import { Refusal } from '../../answers/Refusal';
import type { Database } from '../../database/openDatabase';
import type { UnusedPictures } from '../pictures/unusedPictures';
import { entrySize } from './projectLog';

export interface SharedSpace {
  /** Refuses to store more bytes in a room when its owner's shared projects have no place left. */
  check(roomId: string, more: number): void;
  /** The same, but pictures that nothing shows go first. Not for a change: it may bring one of them back. */
  makeSpace(roomId: string, more: number): void;
  /** Refuses to archive a project for which its owner's archive has no place left, or what others have from there. */
  checkArchive(roomId: string): void;
  /** Counts what a member keeps of the project, which has the pictures `hashes`: when it ends for them, they get that as a project of its own. */
  countKept(roomId: string, hashes: readonly string[]): void;
}

/** Bytes of all shared projects of one owner, with their pictures and all that is kept beside them. The archive may have as many again. */
const largestSpace = 2 * 1024 * 1024 * 1024;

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

  const hasRoom = (roomId: string, more: number) => Number(inUse.get(roomId)) + more <= mostBytes;

  function check(roomId: string, more: number): void {
    if (!hasRoom(roomId, more))
      throw new Refusal(413, 'Совместные проекты владельца заняли всё место на сервере. Удалите контрольные версии.');
    takeDisk(more);
  }

  return {
    check,
    makeSpace(roomId, more) {
      if (!hasRoom(roomId, more)) {
        const rooms = listFullest.all(roomId).filter((id) => !searched.get(id));
        for (const id of rooms.slice(0, mostSearches)) {
          unused.dropStored(id, Date.now() - arrivalMs);
          searched.set(id, true);
          if (hasRoom(roomId, more)) return;
        }
      }
      check(roomId, more);
    },
    checkArchive(roomId) {
      if (Number(archived.get(roomId)) + Number(ofRoom.get(roomId)) > mostBytes)
        throw new Refusal(413, 'В архиве нет места. Откройте в нём ненужные проекты и удалите их.');
      if (Number(given.get(roomId)) + Number(ofRoom.get(roomId)) > mostBytes)
        throw new Refusal(
          413,
          'Копии ваших прежних проектов у их участников заняли всё место. Удалите участников этого проекта, потом архивируйте его.',
        );
    },
    countKept: (roomId, hashes) => takeDisk(Number(measureCopy.get({ roomId, hashes: JSON.stringify(hashes) }))),
  };
}

/** At once, since everybody waits meanwhile. The next try goes on with the others. */
const mostSearches = 10;
