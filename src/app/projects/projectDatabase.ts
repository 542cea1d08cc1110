import { type DBSchema, type IDBPDatabase, type IDBPObjectStore, type IDBPTransaction, openDB } from 'idb';
import type { LocalProjectRecord } from './LocalProjectRecord';

/** The page's one connection to the projects on this device. After a failure, or when the browser closed it, the next call connects anew. */
export function openProjectDatabase(): Promise<ProjectDatabase> {
  connection ??= connect();
  return connection;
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

interface ProjectSchema extends DBSchema {
  projects: { key: string; value: LocalProjectRecord };
}

type ProjectDatabase = IDBPDatabase<ProjectSchema>;

type ProjectStore<Mode extends IDBTransactionMode> = IDBPObjectStore<ProjectSchema, ['projects'], 'projects', Mode>;

let connection: Promise<ProjectDatabase> | undefined;

function connect(): Promise<ProjectDatabase> {
  const forget = () => {
    connection = undefined;
  };
  const opening = openDB<ProjectSchema>('frestovane-projects', 1, {
    upgrade: (database) => {
      database.createObjectStore('projects', { keyPath: 'key' });
    },
    // Another window needs the database for itself, to renew or to delete it.
    blocking: () => {
      forget();
      opening.then((database) => database.close());
    },
    terminated: forget,
  });
  opening.catch(forget);
  return opening;
}

/** An abort error would pass for the user's own wish and never be shown, and Chromium has no words for a full device. */
function readableFailure(error: unknown, { failed, interrupted }: StoreFailureTexts): unknown {
  if (!(error instanceof Error)) return error;
  if (error.name === 'AbortError') return new Error(interrupted, { cause: error });
  if (error.message) return error;
  return new Error(error.name === 'QuotaExceededError' ? deviceIsFull : failed, { cause: error });
}

const deviceIsFull = 'На устройстве закончилось место. Освободите его и сохраните проект ещё раз.';
