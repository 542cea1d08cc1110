import { Refusal } from '../../answers/Refusal';
import type { Database } from '../../database/openDatabase';

/** Refuses to store more bytes in a room when its owner's shared projects have no place left. */
export type CheckSpace = (roomId: string, more: number) => void;

/** Bytes of all shared projects of one owner, with their pictures and all that is kept beside them. */
const mostBytes = 2 * 1024 * 1024 * 1024;

export function createCheckSpace(database: Database): CheckSpace {
  const measure = database
    .prepare<[string], number>(`
      WITH own AS (SELECT id FROM rooms WHERE ownerId = (SELECT ownerId FROM rooms WHERE id = ?))
      SELECT
        (SELECT total(size) FROM roomPictures WHERE roomId IN own) +
        (SELECT total(length(project)) FROM roomSnapshots WHERE roomId IN own) +
        (SELECT total(length(project)) FROM roomCheckpoints WHERE roomId IN own) +
        (SELECT total(length(savedLayer)) FROM roomVariants WHERE roomId IN own)`)
    .pluck();

  return (roomId, more) => {
    if (Number(measure.get(roomId)) + more > mostBytes)
      throw new Refusal(413, 'Совместные проекты владельца заняли всё место на сервере. Удалите контрольные версии.');
  };
}
