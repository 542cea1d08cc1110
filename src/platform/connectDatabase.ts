import { type DBSchema, type IDBPDatabase, type OpenDBCallbacks, openDB } from 'idb';

/** Makes the page's one connection to a database. After a failure, or when the browser closed it, the next call connects anew. */
export function connectDatabase<Schema extends DBSchema>(
  name: string,
  version: number,
  upgrade: NonNullable<OpenDBCallbacks<Schema>['upgrade']>,
): () => Promise<IDBPDatabase<Schema>> {
  let connection: Promise<IDBPDatabase<Schema>> | undefined;

  function forget(): void {
    connection = undefined;
  }

  function connect(): Promise<IDBPDatabase<Schema>> {
    const opening = openDB<Schema>(name, version, {
      upgrade,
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
