import type { IDBPObjectStore } from 'idb';
import { inTransaction, type StoreFailureTexts } from '#platform';
import {
  connectProjectDatabase,
  type ProjectDatabase,
  type ProjectSchema,
  projectStores,
} from './connectProjectDatabase';
import { projectKey } from './LocalProjectRecord';
import { lastInStep } from './lastInStep';
import { readingFailures, readProject } from './readProjects';
import { saveUnsavedProjects } from './unsavedProjects';

/** The projects on this device, with all that earlier pages had no time to save. */
export async function openProjectDatabase(): Promise<ProjectDatabase> {
  const database = await openProjects();
  savingUnsaved ??= saveUnsavedProjects(openProjects)
    .catch((failure) => console.warn('What an earlier page could not save waits for the next one:', failure))
    .then(() => void lastInStep.tidy((key) => readProject(openProjects, key).catch(() => ({ dirty: true }))));
  await savingUnsaved;
  return database;
}

/** Does `work` with the projects on this device in one transaction. */
export function inProjectStore<Mode extends IDBTransactionMode, Result>(
  mode: Mode,
  texts: StoreFailureTexts,
  work: (store: ProjectStore<Mode>) => Promise<Result>,
): Promise<Result> {
  return inTransaction(openProjectDatabase, projectStores, mode, texts, ({ store }) => work(store));
}

/** The keys of all records of a scope. */
export function listKeys(scope: string): Promise<string[]> {
  const range = IDBKeyRange.bound(projectKey(scope, ''), projectKey(scope, '\uffff'));
  return inProjectStore('readonly', readingFailures, (store) => store.getAllKeys(range));
}

/** The keys of all records of all scopes. */
export function listAllKeys(): Promise<string[]> {
  return inProjectStore('readonly', readingFailures, (store) => store.getAllKeys());
}

type ProjectStore<Mode extends IDBTransactionMode> = IDBPObjectStore<ProjectSchema, ['projects'], 'projects', Mode>;

const openProjects = connectProjectDatabase('frestovane-projects');

let savingUnsaved: Promise<void> | undefined;
