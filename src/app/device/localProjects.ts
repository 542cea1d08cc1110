import type { AnimationProject } from '#animation/document';
import type { ServerProject } from '#cloud';
import {
  announceChange,
  isNotedDamaged,
  keepStorage,
  newestFirst,
  type StoreFailureTexts,
  withRecord,
  withRoom,
} from '#platform';
import { projectStores, savingFailures } from './connectProjectDatabase';
import { guestScope, type LocalProjectRecord, projectKey } from './LocalProjectRecord';
import { lastInStep } from './lastInStep';
import { inProjectStore, listKeys, openProjectDatabase } from './projectDatabase';
import {
  givenUpRecord,
  inheritedRecord,
  localSaveRecord,
  mergeRemoteRecord,
  sameProject,
  stateOf,
  uploadedRecord,
} from './projectRecordRules';
import { forgetSummary } from './projectSummaries';
import { readProject, readProjects, recordIn } from './readProjects';
import { stateName } from './stateName';

/** Everything that this device keeps for a scope, newest first. */
export async function listLocalProjects(scope = guestScope): Promise<LocalProjectRecord[]> {
  const records: LocalProjectRecord[] = [];
  await readProjects(openProjectDatabase, await listKeys(scope), (record) => {
    if (record.scope === scope) records.push(withDirtyState(record));
  });
  return records.sort((a, b) => newestFirst(a.project, b.project));
}

/** Whether this device keeps anything for a scope, as far as it can be read. */
export async function hasLocalProjects(scope: string): Promise<boolean> {
  return !(await listKeys(scope)).every(isNotedDamaged);
}

/** The projects themselves of everything that this device keeps for a scope, newest first. */
export async function listLocalProjectDocuments(scope = guestScope): Promise<AnimationProject[]> {
  return (await listLocalProjects(scope)).map(({ project }) => project);
}

/** One project's record, if this device keeps the project. */
export async function readLocalProject(id: string, scope = guestScope): Promise<LocalProjectRecord | undefined> {
  const stored = await readProject(openProjectDatabase, projectKey(scope, id));
  return stored && withDirtyState(stored);
}

/**
 * Replaces a record by what `change` makes of it, in one transaction, so that no other window can write in between.
 * `change` gives null to delete the record, and nothing or the very record that it got to leave it as it is.
 */
export async function updateLocalProject(
  scope: string,
  id: string,
  change: (stored: LocalProjectRecord | undefined) => LocalProjectRecord | null | undefined,
): Promise<void> {
  const key = projectKey(scope, id);
  const place = ['projects', key] as const;
  const written = await withRecord(
    openProjectDatabase,
    projectStores,
    'readwrite',
    savingFailures,
    place,
    async ({ store }, found) => {
      // Unpacking, comparing and packing a big project take a while each. The page can go on with its work between two requests.
      const letPageWork = () => store.getKey(key);
      const stored = recordIn(key, found);
      await letPageWork();
      const changed = change(stored);
      if (changed === undefined || changed === stored) return;
      if (!changed || changed.dirty === false) lastInStep.forget(key);
      await letPageWork();
      await (changed ? store.put(changed) : store.delete(key));
      return { key, state: changed?.state };
    },
  );
  if (!written) return;
  forgetSummary(key);
  announceChange(written);
}

/** Changes a record for the user's own work, for which a full device has a reserve. */
function updateOwnWork(...update: Parameters<typeof updateLocalProject>): Promise<void> {
  return withRoom(update[0], () => updateLocalProject(...update));
}

/** Keeps what the user made. */
export function saveLocalProject(project: AnimationProject, scope = guestScope): Promise<void> {
  return updateOwnWork(scope, project.id, (stored) => localSaveRecord(project, scope, stored));
}

/**
 * Keeps an edited project if the device still holds the state that it was made from, or no project yet if it was made from none.
 * Otherwise another window was here: what it left stays, and the answer is false.
 */
export async function saveEditedProject(project: AnimationProject, scope: string, madeFrom?: string): Promise<boolean> {
  const state = stateName(project);
  let isSaved = false;
  let isEdit = false;
  await updateOwnWork(scope, project.id, (stored) => {
    const found = stored && stateOf(stored);
    isSaved = found === madeFrom || found === state;
    isEdit = isSaved && stored !== undefined && found !== state;
    if (isSaved && stored) lastInStep.noteEdit(stored.key, withDirtyState(stored));
    return isSaved ? localSaveRecord(project, scope, stored) : undefined;
  });
  if (isEdit && scope === guestScope) keepStorage();
  return isSaved;
}

/** Keeps the server's copy of a project, unless this device has changes of its own. */
export function storeRemoteProject(entry: ServerProject, scope = guestScope): Promise<void> {
  return updateLocalProject(scope, entry.id, (stored) => mergeRemoteRecord(entry, scope, stored));
}

/** Ends the conflict of a project that lives on in a copy, unless it was changed since. */
export function giveUpConflict(copied: LocalProjectRecord): Promise<void> {
  return updateLocalProject(copied.scope, copied.project.id, (stored) =>
    stored?.conflict && stateOf(stored) === stateOf(copied) ? givenUpRecord(stored) : undefined,
  );
}

/** Notes that the server confirmed `uploaded` as its `version`. */
export function acknowledgeLocalProject(
  uploaded: AnimationProject,
  scope: string,
  version: number,
  checksum?: string,
): Promise<void> {
  return updateOwnWork(scope, uploaded.id, (stored) => {
    const changed = uploadedRecord(stored, uploaded, version, checksum);
    if (changed?.dirty) lastInStep.noteEdit(changed.key, { ...changed, project: uploaded, dirty: false });
    return changed;
  });
}

/** Deletes a project; given the record that the user saw, only while that is still what is stored. */
export function deleteLocalProject(id: string, scope = guestScope, expected?: LocalProjectRecord): Promise<void> {
  if (!expected) {
    lastInStep.forget(projectKey(scope, id));
    return inProjectStore('readwrite', deletingFailures, (store) => store.delete(projectKey(scope, id)));
  }
  return updateLocalProject(scope, id, (stored) => {
    const isExpected =
      !stored || (stored.baseVersion === expected.baseVersion && sameProject(stored.project, expected.project));
    if (!isExpected) throw new Error('Проект изменился. Откройте его ещё раз.');
    return null;
  });
}

/**
 * Gives a project of a lost account to the next one of the same person, under the same id: their other devices have it as well. False where it can't lie
 * under that, since this device has something else there.
 */
export async function inheritProject(id: string, from: string, scope: string): Promise<boolean> {
  const left = await readLocalProject(id, from);
  if (!left) return true;
  let isKept = false;
  await updateLocalProject(scope, id, (stored) => {
    const inherited = inheritedRecord(left, scope, stored);
    isKept = inherited !== undefined;
    return inherited;
  });
  if (isKept) await deleteLocalProject(id, from, left);
  return isKept;
}

function withDirtyState(stored: LocalProjectRecord): LocalProjectRecord {
  return { ...stored, dirty: stored.dirty !== false };
}

const deletingFailures: StoreFailureTexts = { failed: 'Не удалось удалить проект.' };
