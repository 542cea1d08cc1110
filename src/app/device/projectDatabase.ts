import type { IDBPObjectStore, IDBPTransaction } from 'idb';
import { connectProjectDatabase, type ProjectDatabase, type ProjectSchema } from './connectProjectDatabase';
import { saveUnsavedProjects } from './unsavedProjects';

/** The projects on this device, with all that earlier pages had no time to save. */
export async function openProjectDatabase(): Promise<ProjectDatabase> {
  const database = await openProjects();
  savingUnsaved ??= saveUnsavedProjects(database).catch((failure) => {
    console.warn('What an earlier page could not save waits for the next one:', failure);
  });
  await savingUnsaved;
  return database;
}

/** Does `work` in one transaction and completes when all of it is kept; after a failure nothing of it is. */
export async function inProjectStore<Mode extends IDBTransactionMode, Result>(
  mode: Mode,
  texts: StoreFailureTexts,
  work: (store: ProjectStore<Mode>) => Promise<Result>,
): Promise<Result> {
  let transaction: IDBPTransaction<ProjectSchema, ['projects'], Mode> | undefined;
  try {
    transaction = (await openProjectDatabase()).transaction(['projects'], mode);
    const [result] = await Promise.all([work(transaction.store), transaction.done]);
    return result;
  } catch (error) {
    throw readableFailure(transaction?.error ?? error, texts);
  }
}

/** What people read about a failure for which the browser has no text. */
export interface StoreFailureTexts {
  failed: string;
  interrupted: string;
}

type ProjectStore<Mode extends IDBTransactionMode> = IDBPObjectStore<ProjectSchema, ['projects'], 'projects', Mode>;

const openProjects = connectProjectDatabase('frestovane-projects');

let savingUnsaved: Promise<void> | undefined;

/** An abort error would pass for the user's own wish and never be shown, and Chromium has no words for a full device. */
function readableFailure(error: unknown, { failed, interrupted }: StoreFailureTexts): unknown {
  if (!(error instanceof Error)) return error;
  if (error.name === 'AbortError') return new Error(interrupted, { cause: error });
  if (error.message) return error;
  return new Error(error.name === 'QuotaExceededError' ? deviceIsFull : failed, { cause: error });
}

const deviceIsFull = 'На устройстве закончилось место. Освободите его и сохраните проект ещё раз.';
