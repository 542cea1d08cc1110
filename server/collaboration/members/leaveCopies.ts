import { copyTitle } from '#animation/document';
import { largestGrowth } from '../../answers/bodySizes';
import { countDisk, inMemory } from '../../answers/currentVisit';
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
  /** Who gets their copy under which id: the room's own, or one that is free for all who have an earlier copy there and have gone on with that. */
  function placesFor(roomId: string, userIds: readonly string[], revision: number): [id: string, userIds: string[]][] {
    const hasOwn = (id: string) => (userId: string) => shelf.kindOf(userId, id) === 'own';
    const others = userIds.filter(hasOwn(roomId));
    let number = revision;
    while (others.some(hasOwn(`${roomId}-${number}`))) number++;
    const places: [string, string[]][] = [
      [roomId, userIds.filter((id) => !others.includes(id))],
      [`${roomId}-${number}`, others],
    ];
    return places.filter(([, { length }]) => length > 0);
  }

  async function leaveKeptStates(roomId: string, userId: string): Promise<void> {
    for (const { id, name, project } of keptStates(roomId, userId, projects.read(roomId).project)) {
      const copyId = `${roomId}-${id}`;
      if (shelf.kindOf(userId, copyId)) continue;
      const title = copyTitle(project.title, `· ${name}`);
      const copy = await packText(
        JSON.stringify({ ...project, id: copyId, title, updatedAt: new Date().toISOString() }),
      );
      shelf.give([userId], copyId, copy, roomId);
    }
  }

  async function leaveAll(roomId: string, receivers: () => readonly string[], take: () => void): Promise<void> {
    for (const userId of receivers()) await leaveKeptStates(roomId, userId);
    for (let tries = 1; receivers().length; tries++) {
      const { revision, project } = projects.read(roomId);
      const updatedAt = new Date().toISOString();
      const textFor = (id: string) => JSON.stringify({ ...project, id, updatedAt });
      const copies = new Map<string, Buffer>();
      if (tries < mostTries)
        for (const [id] of placesFor(roomId, receivers(), revision)) copies.set(id, await packText(textFor(id)));
      if (projects.read(roomId).revision !== revision) continue;
      return database
        .transaction(() => {
          for (const [id, userIds] of placesFor(roomId, receivers(), revision)) {
            const copy = copies.get(id) ?? packTextSync(textFor(id));
            shelf.give(userIds, id, copy, roomId);
            countDisk(copy.length);
          }
          take();
        })
        .immediate();
    }
    take();
  }

  // One copy is made after another, and each may be larger than the one before.
  return (...leaving) => inMemory(largestGrowth, () => leaveAll(...leaving));
}

/** Packing takes a moment, in which others may go on. After so many times the server waits for it. */
const mostTries = 5;
