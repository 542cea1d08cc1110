import { type DBSchema, type IDBPDatabase, type OpenDBCallbacks, openDB, unwrap, wrap } from 'idb';
import { losesLateRequests } from './losesLateRequests';

/** Makes the page's one connection to a database. After a failure, or when the browser closed it, the next call connects anew. */
export function connectDatabase<Schema extends DBSchema>(
  name: string,
  version: number,
  upgrade: NonNullable<OpenDBCallbacks<Schema>['upgrade']>,
): () => Promise<IDBPDatabase<Schema>> {
  let connection: Promise<IDBPDatabase<Schema>> | undefined;
  const underWay = new Set<IDBTransaction>();

  function forget(): void {
    connection = undefined;
  }

  function connect(): Promise<IDBPDatabase<Schema>> {
    if (!globalThis.indexedDB) return Promise.reject(new Error(deviceIsClosed));
    const opening = openDB<Schema>(name, version, {
      upgrade,
      // Another window needs the database for itself, to renew or to delete it.
      blocking: () => {
        forget();
        opening.then((database) => database.close());
      },
      terminated: forget,
    }).then((database) => withKnownEnds(database, underWay));
    opening.catch(forget);
    return opening;
  }

  /**
   * Lets go of the database before the page is put aside, where no transaction would end and every other page would wait for it.
   * Whoever asks for the database then gets it when the user comes back.
   */
  function leavePage(): void {
    underWay.forEach(breakOff);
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

/** What people read whose browser refuses its databases, or has none at all by somebody's rules. */
export const deviceIsClosed =
  'Браузер не разрешает этому сайту хранить данные. Разрешите это в его настройках, иначе работа не сохранится.';

/** Whether a transaction ended because the user left the page. */
export function isBrokenOff(transaction: IDBTransaction): boolean {
  return brokenOff.has(transaction);
}

const brokenOff = new WeakSet<IDBTransaction>();

function breakOff(transaction: IDBTransaction): void {
  try {
    transaction.abort();
    brokenOff.add(transaction);
  } catch {
    // It is just ending by itself.
  }
}

/**
 * Notes which transactions are under way. Whoever reads hears of a failure by the request. The library also has a promise for the end of its
 * transaction, whose failure nobody would handle.
 */
function withKnownEnds<Schema extends DBSchema>(
  database: IDBPDatabase<Schema>,
  underWay: Set<IDBTransaction>,
): IDBPDatabase<Schema> {
  const plain = unwrap(database);
  const begin = plain.transaction.bind(plain);
  plain.transaction = (...scope) => {
    const transaction = begin(...scope);
    const end = () => void underWay.delete(transaction);
    underWay.add(transaction);
    wrap(transaction).done.then(end, end);
    return transaction;
  };
  return database;
}
