import type { AnimationProject } from '#animation/document';
import { jsonWith } from '../answers/jsonList';
import type { Database } from '../database/openDatabase';
import { type VersionedItems, versionedItems } from '../sync/versionedItems';

/** Every user's animation projects. Ids count within one user's projects only. */
export interface ProjectShelf {
  /** The user's projects as JSON texts {id, version, project}, read one by one. */
  all(userId: string): Iterable<string>;
  /** The project's JSON text. */
  read(userId: string, id: string): string | undefined;
  upload(userId: string, project: StoredProject, base?: number): number;
  remove: VersionedItems['remove'];
}

/** What the studio must find in each project, or it refuses the whole list. The rest is the user's own affair until it is published. */
export type StoredProject = Pick<AnimationProject, 'id' | 'title' | 'updatedAt'> & { layers: readonly unknown[] };

export function createProjectShelf(database: Database): ProjectShelf {
  const items = versionedItems(database, 'projects');
  const listIds = database.prepare<[string], string>('SELECT id FROM projects WHERE userId = ? ORDER BY rowid').pluck();
  const find = database.prepare<[string, string], { version: number; project: string }>(
    'SELECT version, project FROM projects WHERE userId = ? AND id = ?',
  );
  const write = database.prepare('REPLACE INTO projects (userId, id, version, project) VALUES (?, ?, ?, ?)');

  return {
    *all(userId) {
      for (const id of listIds.all(userId)) {
        const found = find.get(userId, id);
        if (found) yield jsonWith({ id, version: found.version }, 'project', found.project);
      }
    },
    read: (userId, id) => find.get(userId, id)?.project,
    upload: (userId, project, base) =>
      items.upload(userId, project.id, base, (version) =>
        write.run(userId, project.id, version, JSON.stringify(project)),
      ),
    remove: items.remove,
  };
}
