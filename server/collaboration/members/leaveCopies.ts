import { copyTitle } from '#animation/document';
import { packText, packTextSync } from '../../answers/packedText';
import type { Database } from '../../database/openDatabase';
import type { ProjectShelf } from '../../projects/projectShelf';
import type { SharedProjects } from '../projects/sharedProjects';
import type { KeptStates } from '../versions/keptStates';

/**
 * Leaves copies of a shared project with those from whom `take` takes it, all in one transaction. What they have made isn't the owner's
 * to take away. The copies have every edit that the server has confirmed, and come with the checkpoints and variants that each has kept.
 */
export type LeaveCopies = (roomId: string, receivers: () => readonly string[], take: () => void) => Promise<void>;

export function createLeaveCopies(
  database: Database,
  { projects, shelf, keptStates }: { projects: SharedProjects; shelf: ProjectShelf; keptStates: KeptStates },
): LeaveCopies {
  /** Under the room's id, unless the user has an earlier copy there and has gone on with that. */
  const idFor = (userId: string, roomId: string, revision: number) =>
    shelf.kindOf(userId, roomId) === 'own' ? `${roomId}-${revision}` : roomId;

  async function leaveKeptStates(roomId: string, userId: string): Promise<void> {
    for (const { id, name, project } of keptStates(roomId, userId, projects.read(roomId).project)) {
      const copyId = `${roomId}-${id}`;
      if (shelf.kindOf(userId, copyId)) continue;
      const title = copyTitle(project.title, `· ${name}`);
      const copy = await packText(
        JSON.stringify({ ...project, id: copyId, title, updatedAt: new Date().toISOString() }),
      );
      shelf.give(userId, copyId, copy);
    }
  }

  return async (roomId, receivers, take) => {
    for (const userId of receivers()) await leaveKeptStates(roomId, userId);
    for (let tries = 1; receivers().length; tries++) {
      const { revision, project } = projects.read(roomId);
      const updatedAt = new Date().toISOString();
      const textFor = (id: string) => JSON.stringify({ ...project, id, updatedAt });
      const copy = tries < mostTries ? await packText(textFor(roomId)) : packTextSync(textFor(roomId));
      if (projects.read(roomId).revision !== revision) continue;
      return database
        .transaction(() => {
          for (const userId of receivers()) {
            const id = idFor(userId, roomId, revision);
            shelf.give(userId, id, id === roomId ? copy : packTextSync(textFor(id)));
          }
          take();
        })
        .immediate();
    }
    take();
  };
}

/** Packing takes a moment, in which others may go on. After so many times the server waits for it. */
const mostTries = 5;
