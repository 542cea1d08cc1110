import type { DBSchema, IDBPDatabase, IDBPTransaction, StoreNames } from 'idb';

/** What people read about a failure for which the browser has no text. */
export interface StoreFailureTexts {
  failed: string;
  /** About work that was broken off, where that has words of its own. */
  interrupted?: string;
}

/** Does `work` in one transaction and completes when all of it is kept; after a failure nothing of it is. */
export async function inTransaction<
  Schema extends DBSchema,
  Names extends ArrayLike<StoreNames<Schema>>,
  Mode extends IDBTransactionMode,
  Result,
>(
  open: () => Promise<IDBPDatabase<Schema>>,
  names: Names,
  mode: Mode,
  texts: StoreFailureTexts,
  work: (transaction: IDBPTransaction<Schema, Names, Mode>) => Promise<Result>,
): Promise<Result> {
  let transaction: IDBPTransaction<Schema, Names, Mode> | undefined;
  try {
    transaction = (await open()).transaction(names, mode);
    const [result] = await Promise.all([work(transaction), transaction.done]);
    return result;
  } catch (error) {
    throw readableFailure(transaction?.error ?? error, texts);
  }
}

/** An abort error would pass for the user's own wish and never be shown, and Chromium has no words for a full device. */
function readableFailure(error: unknown, { failed, interrupted = failed }: StoreFailureTexts): unknown {
  if (!(error instanceof Error)) return error;
  if (error.name === 'AbortError') return new Error(interrupted, { cause: error });
  if (error.message) return error;
  return new Error(error.name === 'QuotaExceededError' ? deviceIsFull : failed, { cause: error });
}

const deviceIsFull = 'На устройстве закончилось место. Освободите его и сохраните проект ещё раз.';
