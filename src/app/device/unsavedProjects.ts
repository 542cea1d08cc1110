import type { AnimationProject } from '#animation/document';
import { generateId } from '#basics';
import { announceChange, createUnsavedStore, withNamedTexts } from '#platform';
import type { ProjectDatabase } from './connectProjectDatabase';
import { copyProject } from './copyProject';
import { guestScope, type LocalProjectRecord, projectKey } from './LocalProjectRecord';
import { localSaveRecord, stateOf } from './projectRecordRules';
import { stateName } from './stateName';

/**
 * Keeps a project while its page ends. `earlierStates` names what the device may hold by then without any edit from elsewhere; what `saved`, the last of
 * them, has as well needs no room.
 */
export async function keepUnsavedProject(
  project: AnimationProject,
  scope = guestScope,
  earlierStates: string[] = [],
  saved?: AnimationProject,
): Promise<void> {
  // Several windows may end with the same project, each with edits of its own.
  await unsaved.leave({ key: generateId(), scope, project, dirty: true, earlierStates }, saved);
}

/** Saves what earlier pages had no time for, unless the device has a later state of it or the project was deleted. */
export function saveUnsavedProjects(projects: ProjectDatabase): Promise<void> {
  return unsaved.saveAll(async (record) => {
    const { store, done } = projects.transaction('projects', 'readwrite');
    const stored = await store.get(projectKey(record.scope, record.project.id));
    const saved = stored && savedRecord(record, stored);
    // Another page that starts just now may have made the same copy.
    const isNew = saved && (saved.key === stored.key || !(await store.getKey(saved.key)));
    await Promise.all([isNew && store.put(saved), done]);
    if (isNew) announceChange({ key: saved.key, state: saved.state });
  });
}

/** What becomes of a project that was kept; beside edits of another window it goes on as a copy. */
function savedRecord(unsaved: LocalProjectRecord, stored: LocalProjectRecord): LocalProjectRecord | undefined {
  const { key, scope, earlierStates } = unsaved;
  const project = withNamedTexts(unsaved.project, stored.project);
  const state = stateName(project);
  if (stateOf(stored) === state || stored.earlierStates?.includes(state)) return;
  if (earlierStates?.includes(stateOf(stored))) return localSaveRecord(project, scope, stored);
  return localSaveRecord({ ...copyProject(project), id: key }, scope, undefined);
}

const unsaved = createUnsavedStore<LocalProjectRecord>('frestovane-unsaved', 'projects');
