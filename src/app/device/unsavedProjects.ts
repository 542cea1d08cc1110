import type { AnimationProject } from '#animation/document';
import { connectDatabase, type ProjectDatabase } from './connectDatabase';
import { guestScope, projectKey } from './LocalProjectRecord';
import { localSaveRecord } from './projectRecordRules';

/** Keeps a project while its page ends, which then hears no more answers. So this is one request, and the next page does the saving. */
export async function keepUnsavedProject(project: AnimationProject, scope = guestScope): Promise<void> {
  const transaction = (await openUnsaved()).transaction('projects', 'readwrite');
  const request = transaction.store.put({ key: projectKey(scope, project.id), scope, project, dirty: true });
  transaction.commit();
  await Promise.all([request, transaction.done]);
}

/** Saves what earlier pages had no time for, unless the device has a later state of it or the project was deleted. */
export async function saveUnsavedProjects(projects: ProjectDatabase): Promise<void> {
  const unsaved = await openUnsaved();
  for (const { key, scope, project } of await unsaved.getAll('projects')) {
    const { store, done } = projects.transaction('projects', 'readwrite');
    const stored = await store.get(key);
    const isNewer = stored && stored.project.updatedAt < project.updatedAt;
    await Promise.all([isNewer && store.put(localSaveRecord(project, scope, stored)), done]);
    await unsaved.delete('projects', key);
  }
}

/** Apart from the other projects, where this would wait for a save that is under way and be given up with it. */
const openUnsaved = connectDatabase('frestovane-unsaved');
