import { Refusal } from '../../answers/Refusal';
import type { Database } from '../../database/openDatabase';

export interface SharedSpace {
  /** Refuses to store more bytes in a room when its owner's shared projects have no place left. */
  check(roomId: string, more: number): void;
  /** Refuses to archive a project for which its owner's archive has no place left. */
  checkArchive(roomId: string): void;
}

/** Bytes of all shared projects of one owner, with their pictures and all that is kept beside them. The archive may have as many again. */
const mostBytes = 2 * 1024 * 1024 * 1024;

export function createSharedSpace(database: Database): SharedSpace {
  const measure = (rooms: string) =>
    database
      .prepare<[string], number>(`
        WITH measured AS (SELECT id FROM rooms WHERE ${rooms})
        SELECT
          (SELECT total(size) FROM roomPictures WHERE roomId IN measured) +
          (SELECT total(length(project)) FROM roomSnapshots WHERE roomId IN measured) +
          (SELECT total(length(project)) FROM roomCheckpoints WHERE roomId IN measured) +
          (SELECT total(length(savedLayer)) FROM roomVariants WHERE roomId IN measured)`)
      .pluck();
  const sameOwner = 'ownerId = (SELECT ownerId FROM rooms WHERE id = ?)';
  const inUse = measure(`${sameOwner} AND isArchived = 0`);
  const archived = measure(`${sameOwner} AND isArchived = 1`);
  const ofRoom = measure('id = ?');

  return {
    check(roomId, more) {
      if (Number(inUse.get(roomId)) + more > mostBytes)
        throw new Refusal(413, 'Совместные проекты владельца заняли всё место на сервере. Удалите контрольные версии.');
    },
    checkArchive(roomId) {
      if (Number(archived.get(roomId)) + Number(ofRoom.get(roomId)) > mostBytes)
        throw new Refusal(413, 'В архиве нет места. Откройте в нём ненужные проекты и удалите их.');
    },
  };
}
