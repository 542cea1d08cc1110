import type { ProjectShelf } from '../../projects/projectShelf';
import type { SharedProjects } from '../projects/sharedProjects';
import type { Memberships } from './memberships';

/** Gives everybody but the owner a copy of the project among their own ones. Resolves when they have it. */
export type GiveCopies = (roomId: string, ownerId: string) => Promise<void>;

/** What others have made isn't the owner's to take away: a copy stays with them when the project ends. */
export const createGiveCopies =
  (memberships: Memberships, projects: SharedProjects, shelf: ProjectShelf): GiveCopies =>
  async (roomId, ownerId) => {
    const others = memberships.list(roomId).flatMap(({ user }) => (user.id === ownerId ? [] : [user.id]));
    if (!others.length) return;
    // Under the room's id, so that a request that comes twice makes one copy.
    const copy = { ...projects.read(roomId).project, id: roomId, updatedAt: new Date().toISOString() };
    await shelf.give(others, copy);
  };
