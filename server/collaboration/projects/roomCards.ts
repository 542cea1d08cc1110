import type { CollaborationRoom, RoomRole } from '#collaboration/session';
import { Refusal } from '../../answers/Refusal';
import type { Database } from '../../database/openDatabase';
import type { Memberships } from '../members/memberships';
import type { SharedProjects } from './sharedProjects';

/** A shared project as the list of them shows it. */
export interface RoomCard {
  id: string;
  title: string;
  role: RoomRole;
  revision: number;
  updatedAt: string;
  archived: boolean;
  /** The id of the project that it was made from, as far as that is known. */
  projectId: string | null;
  /** The user included. */
  memberCount: number;
}

export interface RoomCards {
  /** The user's shared projects, the last changed first. */
  list(userId: string): RoomCard[];
  /** The whole room as the user gets it. */
  roomFor(roomId: string, userId: string): CollaborationRoom;
  archive(roomId: string): void;
  /** The shared projects that the user owns. */
  ownedBy(userId: string): string[];
  /** Refuses a user who has as many as one may have. */
  checkCount(userId: string): void;
}

const mostRooms = 200;

export function createRoomCards(database: Database, memberships: Memberships, projects: SharedProjects): RoomCards {
  const list = database.prepare<[string], Omit<RoomCard, 'archived'> & { isArchived: 0 | 1 }>(`
    SELECT id, title, role, revision, updatedAt, isArchived, projectId,
      (SELECT count(*) FROM roomMembers AS members WHERE members.roomId = id AND removedAt IS NULL) AS memberCount
    FROM roomMembers JOIN rooms ON rooms.id = roomId
    WHERE userId = ? AND removedAt IS NULL ORDER BY isArchived, updatedAt DESC`);
  const updatedAt = database.prepare<[string], string>('SELECT updatedAt FROM rooms WHERE id = ?').pluck();
  const archive = database.prepare('UPDATE rooms SET isArchived = 1 WHERE id = ?');
  const count = database
    .prepare<[string], number>('SELECT count(*) FROM rooms WHERE ownerId = ? AND isArchived = 0')
    .pluck();
  const listOwned = database.prepare<[string], string>('SELECT id FROM rooms WHERE ownerId = ?').pluck();

  return {
    list: (userId) => list.all(userId).map(({ isArchived, ...card }) => ({ ...card, archived: isArchived === 1 })),
    roomFor(roomId, userId) {
      const role = memberships.check(roomId, userId, 'viewer');
      const { revision, project } = projects.encoded(roomId);
      const operationId = projects.operationAt(roomId, revision);
      return {
        id: roomId,
        revision,
        ...(operationId && { operationId, earlierOperationIds: projects.operationsBefore(roomId, revision) }),
        role,
        archived: memberships.isArchived(roomId),
        members: memberships.list(roomId),
        project,
        updatedAt: updatedAt.get(roomId) ?? '',
      };
    },
    archive: (roomId) => void archive.run(roomId),
    ownedBy: (userId) => listOwned.all(userId),
    checkCount(userId) {
      if (Number(count.get(userId)) >= mostRooms)
        throw new Refusal(400, 'У вас уже 200 совместных проектов. Архивируйте ненужные.');
    },
  };
}
