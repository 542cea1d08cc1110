import { packText, packTextSync } from '../../answers/packedText';
import type { Database } from '../../database/openDatabase';
import type { ProjectShelf } from '../../projects/projectShelf';
import type { SharedProjects } from '../projects/sharedProjects';
import type { Memberships } from './memberships';

/** Archives a project, of which everybody but its owner keeps a copy among their own ones. */
export type EndSharing = (roomId: string, ownerId: string) => Promise<void>;

interface EndedParts {
  memberships: Memberships;
  projects: SharedProjects;
  shelf: ProjectShelf;
  archive(roomId: string): void;
}

/** What others have made isn't the owner's to take away. The copies have every edit that the server has confirmed. */
export function createEndSharing(
  database: Database,
  { memberships, projects, shelf, archive }: EndedParts,
): EndSharing {
  const end = database.transaction((roomId: string, ownerId: string, copy: Buffer) => {
    for (const { user } of memberships.list(roomId)) if (user.id !== ownerId) shelf.give(user.id, roomId, copy);
    archive(roomId);
  });

  return async (roomId, ownerId) => {
    for (let tries = 1; ; tries++) {
      const { revision, project } = projects.read(roomId);
      // Under the room's id, so that a request that comes twice makes one copy.
      const text = JSON.stringify({ ...project, id: roomId, updatedAt: new Date().toISOString() });
      const copy = tries < mostTries ? await packText(text) : packTextSync(text);
      if (projects.read(roomId).revision === revision) return end.immediate(roomId, ownerId, copy);
    }
  };
}

/** Packing takes a moment, in which others may go on. After so many times the server waits for it. */
const mostTries = 5;
