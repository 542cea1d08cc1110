import { type DBSchema, type IDBPDatabase, type OpenDBCallbacks, openDB, unwrap, wrap } from 'idb';
import { losesLateRequests } from './losesLateRequests';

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
    }).then(withHandledEnds);
    opening.catch(forget);
    return opening;
  }

  /** Lets go of the database before the page is put aside. Whoever asks for it then gets it when the user comes back. */
  function leavePage(): void {
    connection?.then((database) => database.close()).catch(() => {}); // one that never opened needn’t be closed
    connection = new Promise((resolve) => {
      addEventListener('pageshow', () => resolve(connect()), { once: true });
    });
  }
  if (losesLateRequests()) globalThis.addEventListener?.('pagehide', leavePage);

  return () => {
    connection ??= connect();
    return connection;
  };
}

/** Whoever reads hears of a failure by the request. The library also has a promise for the end of its transaction, whose failure nobody would handle. */
function withHandledEnds<Schema extends DBSchema>(database: IDBPDatabase<Schema>): IDBPDatabase<Schema> {
  const plain = unwrap(database);
  const begin = plain.transaction.bind(plain);
  plain.transaction = (...scope) => {
    const transaction = begin(...scope);
    wrap(transaction).done.catch(() => {});
    return transaction;
  };
  return database;
}
