import { type DBSchema, type IDBPDatabase, type IDBPTransaction, type StoreNames, unwrap } from 'idb';
import { deviceIsClosed, isBrokenOff } from './connectDatabase';

/** What people read about a failure, for which the browser only has words of its own. */
export interface StoreFailureTexts {
  failed: string;
  /** About work that was broken off, where that has words of its own. */
  interrupted?: string;
}

/**
 * Does `work` in one transaction and completes when all of it is kept; after a failure nothing of it is.
 * It is done anew when the user comes back to the page after leaving it in the midst of that.
 */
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
    if (transaction && isBrokenOff(unwrap(transaction))) return inTransaction(open, names, mode, texts, work);
    throw readableFailure(transaction?.error ?? error, transaction ? texts : { failed: deviceIsClosed });
  }
}

/** Browsers speak English to programmers, and an abort error would pass for the user's own wish and never be shown. */
function readableFailure(error: unknown, { failed, interrupted = failed }: StoreFailureTexts): unknown {
  if (!(error instanceof DOMException)) return error;
  const texts: Partial<Record<string, string>> = {
    AbortError: interrupted,
    QuotaExceededError: deviceIsFull,
    VersionError: pageIsOld,
  };
  return new Error(texts[error.name] ?? failed, { cause: error });
}

/** Whether nothing more could be kept because the device has no room for it. */
export function isDeviceFull(failure: unknown): boolean {
  const { name, cause } = Object(failure);
  return [name, Object(cause).name].includes('QuotaExceededError');
}

const pageIsOld = 'В другом окне открыта новая версия студии. Загрузите эту страницу заново.';

const deviceIsFull = 'На устройстве закончилось место. Освободите его и закройте работу: она сохранится.';
