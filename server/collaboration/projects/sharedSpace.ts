import { ExpiringMap } from '../../accounts/ExpiringMap';
import { giveBackDisk, takeDisk } from '../../answers/currentVisit';
import { Refusal } from '../../answers/Refusal';
import type { Database } from '../../database/openDatabase';
import type { UnusedPictures } from '../pictures/unusedPictures';
import { entrySize } from './projectLog';

export interface SharedSpace {
  /** Bytes of a room with all that is kept in it. */
  sizeOf(roomId: string): number;
  /**
   * Refuses to store more bytes in a room when its owner's shared projects have no place left. What the server keeps of them by itself from time to time
   * goes first; not in this room, where a change may bring back one of the pictures.
   */
  check(roomId: string, more: number): void;
  /** The same, but pictures that nothing shows go before that, and all of it also in this room. `counted` are the bytes that the user hasn't stored before. */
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
  const listRegular = (rooms: string) =>
    database.prepare<string[], RegularState>(`
      SELECT roomCheckpoints.id, roomId, authorId, length(project) AS bytes
      FROM roomCheckpoints JOIN rooms ON rooms.id = roomId WHERE isRegular = 1 AND ${rooms} ORDER BY roomCheckpoints.rowid`);
  const regularInUse = listRegular(`${sameOwner} AND isArchived = 0`);
  const regularInArchive = listRegular(`${sameOwner} AND (isArchived = 1 OR rooms.id = ?)`);
  const removeState = database.prepare('DELETE FROM roomCheckpoints WHERE id = ?');
  /** Rooms in which there was nothing to remove a moment ago. Looking takes a while. */
  const searched = new ExpiringMap<true>(arrivalMs);
  /** What was wanted a moment ago, in bytes with those in use, and had no room without the regular states either. */
  const hopeless = new ExpiringMap<number>(arrivalMs);
  /** Bytes that were counted for the copies of what was kept today, by its id. */
  const copies = new ExpiringMap<number>(dayMs);

  const hasRoom = (roomId: string, more: number) => Number(inUse.get(roomId)) + more <= mostBytes;

  function forget(id: string, userId: string, bytes: number): void {
    giveBackDisk(userId, bytes + (copies.get(id) ?? 0));
    copies.delete(id);
  }

  /** Removes one state after another until there is enough room, with the pictures that only they had. Where that doesn't help, all of them stay. */
  function drop(states: readonly RegularState[], isEnough: () => boolean): void {
    const gone: RegularState[] = [];
    const shown = new Map<string, readonly string[]>();
    const dropEnough = database.transaction(() => {
      for (const state of states.slice(0, mostDropped)) {
        removeState.run(state.id);
        const pictures = shown.get(state.roomId) ?? unused.shown(state.roomId);
        shown.set(state.roomId, pictures);
        unused.drop(state.roomId, pictures, Date.now() - arrivalMs);
        gone.push(state);
        if (isEnough()) return;
      }
      throw new NotEnough();
    });
    try {
      dropEnough();
    } catch (failure) {
      if (failure instanceof NotEnough) return;
      throw failure;
    }
    for (const { id, authorId, bytes } of gone) forget(id, authorId, bytes);
  }

  function dropRegular(roomId: string, more: number, isOwnToo: boolean): void {
    const key = `${roomId} ${isOwnToo}`;
    const wanted = Number(inUse.get(roomId)) + more;
    if (wanted >= (hopeless.get(key) ?? Number.POSITIVE_INFINITY)) return;
    const states = regularInUse.all(roomId).filter((state) => isOwnToo || state.roomId !== roomId);
    drop(states, () => hasRoom(roomId, more));
    if (!hasRoom(roomId, more)) hopeless.set(key, wanted);
  }

  function take(roomId: string, more: number, counted: number): void {
    if (!hasRoom(roomId, more))
      throw new Refusal(413, 'Совместные проекты владельца заняли всё место на сервере. Удалите контрольные версии.');
    takeDisk(counted);
  }

  function makeSpace(roomId: string, more: number, counted = more): void {
    const isEnough = () => hasRoom(roomId, more);
    if (!isEnough()) {
      const rooms = listFullest.all(roomId).filter((id) => !searched.get(id));
      for (const id of rooms.slice(0, mostSearches)) {
        unused.drop(id, unused.shown(id), Date.now() - arrivalMs);
        searched.set(id, true);
        if (isEnough()) break;
      }
      if (!isEnough()) dropRegular(roomId, more, true);
    }
    take(roomId, more, counted);
  }

  return {
    sizeOf: (roomId) => Number(ofRoom.get(roomId)),
    check(roomId, more) {
      if (!hasRoom(roomId, more)) dropRegular(roomId, more, false);
      take(roomId, more, more);
    },
    makeSpace,
    checkArchive(roomId) {
      const isFull = () => Number(archived.get(roomId)) + Number(ofRoom.get(roomId)) > mostBytes;
      const lacksCopies = () => Number(given.get(roomId)) + Number(ofRoom.get(roomId)) > mostBytes;
      if (isFull() || lacksCopies()) drop(regularInArchive.all(roomId, roomId), () => !isFull() && !lacksCopies());
      if (isFull()) throw new Refusal(413, 'В архиве нет места. Откройте в нём ненужные проекты и удалите их.');
      if (lacksCopies())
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
    forget,
  };
}

class NotEnough extends Error {}

/** What the server keeps of a shared project from time to time. */
interface RegularState {
  id: string;
  roomId: string;
  authorId: string;
  bytes: number;
}

/** At once, since everybody waits meanwhile. The next try goes on with the others. */
const mostSearches = 10;

/** For the first one of each project the server looks through its changes. */
const mostDropped = 50;
