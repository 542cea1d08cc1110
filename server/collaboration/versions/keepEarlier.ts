import { randomUUID } from 'node:crypto';
import { ExpiringMap } from '../../accounts/ExpiringMap';
import { countDisk } from '../../answers/currentVisit';
import { packText } from '../../answers/packedText';
import type { Database } from '../../database/openDatabase';
import type { SharedProject, SharedProjects } from '../projects/sharedProjects';
import type { SharedSpace } from '../projects/sharedSpace';

/**
 * Has a shared project as it is before somebody goes on, if it is time to keep it again. The result keeps it beside other work: nobody's edit waits
 * for that, or is refused because there is no room for it.
 */
export type KeepEarlier = (roomId: string) => ((authorId: string) => void) | undefined;

const minuteMs = 60 * 1000;
const betweenMs = 10 * minuteMs;

/** How far back one can go, at least: an hour, a day and a week. */
const spansMs = [60, 24 * 60, 7 * 24 * 60].map((minutes) => minutes * minuteMs);

export function createKeepEarlier(database: Database, projects: SharedProjects, space: SharedSpace): KeepEarlier {
  const add = database.prepare(`
    INSERT INTO roomCheckpoints (id, roomId, name, authorId, createdAt, revision, pictures, project, isAutomatic, isRegular)
    VALUES (@id, @roomId, 'До новых изменений', @authorId, @createdAt, @revision, @pictures, @project, 1, 1)`);
  const list = database.prepare<[string], { id: string; authorId: string; createdAt: string; bytes: number }>(`
    SELECT id, authorId, createdAt, length(project) AS bytes FROM roomCheckpoints
    WHERE roomId = ? AND isRegular = 1 ORDER BY rowid DESC`);
  const remove = database.prepare('DELETE FROM roomCheckpoints WHERE id = ?');
  const recent = new ExpiringMap<true>(betweenMs);

  const write = database.transaction((state: { roomId: string; project: Buffer; [column: string]: unknown }) => {
    countDisk(state.project.length);
    add.run(state);
    const states = list.all(state.roomId);
    const staying = statesThatStay(states.map(({ createdAt }) => Date.now() - Date.parse(createdAt)));
    for (const [k, { id, authorId, bytes }] of states.entries()) {
      if (staying.has(k)) continue;
      remove.run(id);
      space.forget(id, authorId, bytes);
    }
  });

  async function keep(roomId: string, authorId: string, before: SharedProject): Promise<void> {
    recent.set(roomId, true);
    try {
      const { revision, project, hashes } = projects.encoded(roomId, before);
      const state = { id: randomUUID(), roomId, authorId, createdAt: new Date().toISOString(), revision };
      const packed = await packText(JSON.stringify(project));
      if (database.open) write.immediate({ ...state, pictures: JSON.stringify(hashes), project: packed });
    } catch (failure) {
      recent.delete(roomId);
      console.warn('What a shared project was before isn’t kept for now:', failure);
    }
  }

  return (roomId) => {
    if (recent.get(roomId)) return undefined;
    const before = projects.read(roomId);
    return (authorId) => void keep(roomId, authorId, before);
  };
}

/**
 * Which states of these ages stay, the newest first: for each span the last one from before it, and the one that will take its place. So there is always
 * one that is at least as old, and at most twice.
 */
export function statesThatStay(agesMs: readonly number[]): ReadonlySet<number> {
  const around = spansMs.flatMap((span) => {
    const older = agesMs.findIndex((age) => age >= span);
    return older < 0 ? [agesMs.length - 1] : [older, older - 1];
  });
  return new Set([0, ...around]);
}
