import { type DBSchema, type IDBPDatabase, openDB } from 'idb';
import type { LocalProjectRecord } from './LocalProjectRecord';

export interface ProjectSchema extends DBSchema {
  projects: { key: string; value: LocalProjectRecord };
}

export type ProjectDatabase = IDBPDatabase<ProjectSchema>;

/** Makes the page's one connection to a database of projects. After a failure, or when the browser closed it, the next call connects anew. */
export function connectDatabase(name: string): () => Promise<ProjectDatabase> {
  let connection: Promise<ProjectDatabase> | undefined;

  function forget(): void {
    connection = undefined;
  }

  function connect(): Promise<ProjectDatabase> {
    const opening = openDB<ProjectSchema>(name, 1, {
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

  return () => {
    connection ??= connect();
    return connection;
  };
}
