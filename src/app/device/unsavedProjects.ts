import { type AnimationProject, generateId } from '#animation/document';
import { losesLateRequests } from '#platform';
import { connectProjectDatabase, type ProjectDatabase } from './connectProjectDatabase';
import { copyProject } from './copyProject';
import { guestScope, type LocalProjectRecord, projectKey } from './LocalProjectRecord';
import { localSaveRecord, stateOf } from './projectRecordRules';
import { stateName } from './stateName';

/**
 * Keeps a project while its page ends, which then hears no more answers. So this is one request, and the next page does the saving.
 * `earlierStates` names what the device may hold by then without any edit from elsewhere.
 */
export async function keepUnsavedProject(
  project: AnimationProject,
  scope = guestScope,
  earlierStates: string[] = [],
): Promise<void> {
  // Several windows may end with the same project, each with edits of its own.
  const record: LocalProjectRecord = { key: generateId(), scope, project, dirty: true, earlierStates };
  // This holds at most some megabytes. Of larger projects the editor leaves nothing unsaved there.
  if (losesLateRequests()) return localStorage.setItem(textPrefix + record.key, JSON.stringify(record));
  const transaction = (await openUnsaved()).transaction('projects', 'readwrite');
  const request = transaction.store.put(record);
  transaction.commit();
  await Promise.all([request, transaction.done]);
}

/** Saves what earlier pages had no time for, unless the device has a later state of it or the project was deleted. */
export async function saveUnsavedProjects(projects: ProjectDatabase): Promise<void> {
  const unsaved = await openUnsaved();
  for (const record of [...(await unsaved.getAll('projects')), ...unsavedTexts()]) {
    const { store, done } = projects.transaction('projects', 'readwrite');
    const stored = await store.get(projectKey(record.scope, record.project.id));
    const saved = stored && savedRecord(record, stored);
    // Another page that starts just now may have made the same copy.
    const isNew = saved && (saved.key === stored.key || !(await store.getKey(saved.key)));
    await Promise.all([isNew && store.put(saved), done]);
    await unsaved.delete('projects', record.key);
    if (losesLateRequests()) localStorage.removeItem(textPrefix + record.key);
  }
}

function unsavedTexts(): LocalProjectRecord[] {
  if (!losesLateRequests()) return [];
  const keys = Object.keys(localStorage).filter((key) => key.startsWith(textPrefix));
  return keys.map((key) => JSON.parse(localStorage.getItem(key) ?? ''));
}

const textPrefix = 'frestovane-unsaved:';

/** What becomes of a project that was kept; beside edits of another window it goes on as a copy. */
function savedRecord(unsaved: LocalProjectRecord, stored: LocalProjectRecord): LocalProjectRecord | undefined {
  const { key, scope, project, earlierStates } = unsaved;
  const state = stateName(project);
  if (stateOf(stored) === state || stored.earlierStates?.includes(state)) return;
  if (earlierStates?.includes(stateOf(stored))) return localSaveRecord(project, scope, stored);
  return localSaveRecord({ ...copyProject(project), id: key }, scope, undefined);
}

/** Apart from the other projects, where this would wait for a save that is under way and be given up with it. */
const openUnsaved = connectProjectDatabase('frestovane-unsaved');
