import type { DBSchema, IDBPDatabase, IDBPObjectStore, IDBPTransaction, StoreKey, StoreNames, StoreValue } from 'idb';
import { inTransaction, type StoreFailureTexts } from './inTransaction';

/*
 * Browsers keep large records in files beside a database. Disks fail, and cleaning programs delete some of them: whoever then reads such a record gets a
 * failure, and with it all else that was asked for in the same transaction. So stores are read here, where one damaged record takes nothing else along.
 */

/** Stands for a record that the device has and can't read. */
export const damaged: unique symbol = Symbol('damaged');

export type Found<Value> = Value | undefined | typeof damaged;

/** Hands over the records under `keys` one by one, so that they are never in memory together. */
export async function readEach<Schema extends DBSchema, Name extends StoreNames<Schema>>(
  open: () => Promise<IDBPDatabase<Schema>>,
  name: Name,
  texts: StoreFailureTexts,
  keys: readonly StoreKey<Schema, Name>[],
  take: (found: Found<StoreValue<Schema, Name>>, key: StoreKey<Schema, Name>) => void,
): Promise<void> {
  const left = [...keys];
  const inStore = <Result>(work: (store: IDBPObjectStore<Schema, [Name], Name, 'readonly'>) => Promise<Result>) =>
    inTransaction<Schema, [Name], 'readonly', Result>(open, [name], 'readonly', texts, ({ store }) => work(store));
  while (left.length)
    try {
      await inStore(async (store) => {
        for (; left.length; left.shift()) take(foundIn(await store.get(left[0])), left[0]);
      });
    } catch (failure) {
      if (!left.length || !isDamage(failure)) throw failure;
      const [key] = left;
      // Where not even this can be read, it isn't about the record.
      const isThere = (await inStore((store) => store.getKey(key))) !== undefined;
      take(isThere ? damaged : undefined, key);
      left.shift();
    }
}

export async function readRecord<Schema extends DBSchema, Name extends StoreNames<Schema>>(
  open: () => Promise<IDBPDatabase<Schema>>,
  name: Name,
  texts: StoreFailureTexts,
  key: StoreKey<Schema, Name>,
): Promise<Found<StoreValue<Schema, Name>>> {
  let found: Found<StoreValue<Schema, Name>>;
  await readEach(open, name, texts, [key], (value) => {
    found = value;
  });
  return found;
}

/** Does `work` in one transaction with what a store has under `key`, also where that is damaged. It may be called again after a failure. */
export async function withRecord<
  Schema extends DBSchema,
  Names extends StoreNames<Schema>[],
  Name extends Names[number],
  Mode extends 'readonly' | 'readwrite',
  Result,
>(
  open: () => Promise<IDBPDatabase<Schema>>,
  names: Names,
  mode: Mode,
  texts: StoreFailureTexts,
  [name, key]: readonly [Name, StoreKey<Schema, Name>],
  work: (transaction: IDBPTransaction<Schema, Names, Mode>, found: Found<StoreValue<Schema, Name>>) => Promise<Result>,
): Promise<Result> {
  try {
    return await inTransaction(open, names, mode, texts, async (transaction) =>
      work(transaction, foundIn(await transaction.objectStore(name).get(key))),
    );
  } catch (failure) {
    if (!isDamage(failure)) throw failure;
  }
  // The record needs a transaction of its own. One that writes is asked for in the same moment and waits for it, so no other window writes in between.
  let isRead = false;
  const reading = inTransaction<Schema, [Name], 'readonly', Found<StoreValue<Schema, Name>>>(
    open,
    [name],
    'readonly',
    texts,
    async ({ store }) => foundIn(await store.get(key)),
  )
    .catch((failure): typeof damaged => {
      if (isDamage(failure)) return damaged;
      throw failure;
    })
    .finally(() => {
      isRead = true;
    });
  reading.catch(() => {}); // whoever waits for it hears of its failure
  return inTransaction(open, names, mode, texts, async (transaction) => {
    const store = transaction.objectStore(name);
    do await store.getKey(key);
    while (!isRead);
    return work(transaction, await reading);
  });
}

/** Chromium has null for a record whose file holds something else by now, such as the zeros that are there after the power went. */
const foundIn = <Value>(value: Value | undefined): Found<Value> => (value === null ? damaged : value);

/** Whether it was about what was read. Otherwise the browser closed the database, or the device is full. */
function isDamage(failure: unknown): boolean {
  const { cause = failure } = Object(failure);
  return cause instanceof DOMException && !otherFailures.includes(cause.name);
}

const otherFailures = ['AbortError', 'InvalidStateError', 'QuotaExceededError', 'VersionError'];
