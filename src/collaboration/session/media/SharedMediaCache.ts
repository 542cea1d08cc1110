/*
 * Keeps shared pictures in IndexedDB, in two stores with the same keys: one for size and last use,
 * one for the bytes. So `put` can add up and sort all entries without reading a picture. Pictures
 * are added and removed in both stores within one transaction, which keeps them in step. Keys
 * begin with the account's scope, but the size limit counts all accounts together.
 */
import type { DBSchema } from 'idb';
import { isMediaHash, pictureLimits } from '#collaboration/document';
import { connectDatabase } from '#platform';

interface MediaSchema extends DBSchema {
  metadata: { key: string; value: MediaRecord };
  blobs: { key: string; value: Blob };
}

interface MediaRecord {
  key: string;
  /** Bytes. */
  size: number;
  /** When it was used last, in milliseconds. */
  touched: number;
}

export const openSharedMediaDatabase = connectDatabase<MediaSchema>('frestovane-collaboration-media', 1, (database) => {
  database.createObjectStore('metadata', { keyPath: 'key' });
  database.createObjectStore('blobs');
});

const stores = ['metadata', 'blobs'] as const;

/** Bytes that the device keeps at most, of all accounts together. */
const largestStore = 50_331_648;

/** The shared pictures of one account that this device keeps. */
export class SharedMediaCache {
  readonly #scope: string;

  constructor(scope: string) {
    this.#scope = scope;
  }

  key(hash: string): string {
    if (!isMediaHash(hash)) throw new Error('Invalid media hash');
    return scopePrefix(this.#scope) + hash;
  }

  async get(hash: string): Promise<Blob | undefined> {
    const key = this.key(hash);
    // Writable although it reads, because each use renews `touched`, by which `put` chooses what
    // goes first.
    const transaction = (await openSharedMediaDatabase()).transaction(stores, 'readwrite');
    const blob = await transaction.objectStore('blobs').get(key);
    if (blob) await transaction.objectStore('metadata').put({ key, size: blob.size, touched: Date.now() });
    await transaction.done;
    return blob;
  }

  async delete(hash: string): Promise<void> {
    const key = this.key(hash);
    const transaction = (await openSharedMediaDatabase()).transaction(stores, 'readwrite');
    await Promise.all([...stores.map((store) => transaction.objectStore(store).delete(key)), transaction.done]);
  }

  /** Makes room by removing what was not used for the longest time. */
  async put(hash: string, blob: Blob): Promise<void> {
    if (blob.size > pictureLimits.picture) return;
    const key = this.key(hash);
    // Asked before the transaction opens: IndexedDB commits a transaction that has no request
    // pending, so waiting for the estimate inside would end it.
    const room = await roomFor(blob);
    const transaction = (await openSharedMediaDatabase()).transaction(stores, 'readwrite');
    const metadata = transaction.objectStore('metadata');
    const blobs = transaction.objectStore('blobs');
    // Without the entry under the same key, or a replaced picture would count twice.
    const others = (await metadata.getAll()).filter((each) => each.key !== key).sort((a, b) => a.touched - b.touched);
    let total = others.reduce((sum, { size }) => sum + size, blob.size);
    for (const { key: oldest, size } of others) {
      // With 48 pictures of 1,048,576 bytes the store is exactly full; one more makes 49, and the
      // oldest goes.
      if (total <= room) break;
      metadata.delete(oldest);
      blobs.delete(oldest);
      total -= size;
    }
    metadata.put({ key, size: blob.size, touched: Date.now() });
    blobs.put(blob, key);
    await transaction.done;
  }
}

/**
 * Encoding turns a ":" in the scope into "%3A", so the colon added here ends it, and no scope's
 * prefix begins another's.
 */
const scopePrefix = (scope: string) => `${encodeURIComponent(scope)}:`;

async function roomFor({ size }: Blob): Promise<number> {
  const { quota, usage = 0 } = (await globalThis.navigator?.storage?.estimate?.()) ?? {};
  const free = quota === undefined ? largestStore : quota - usage;
  // When space is short, the limit falls to the size of the new picture, so `put` removes the
  // others to fit it.
  return free < size + pictureLimits.picture ? Math.min(largestStore / 2, size) : largestStore;
}

/** None where the device has no database. */
export function sharedMediaCacheFor(scope: string): SharedMediaCache | null {
  return 'indexedDB' in globalThis ? new SharedMediaCache(scope) : null;
}

/** Removes all shared pictures of an account. */
export async function clearSharedMediaScope(scope: string): Promise<void> {
  if (!('indexedDB' in globalThis)) return;
  const prefix = scopePrefix(scope);
  const transaction = (await openSharedMediaDatabase()).transaction(stores, 'readwrite');
  const range = IDBKeyRange.bound(prefix, `${prefix}\uffff`);
  await Promise.all([...stores.map((store) => transaction.objectStore(store).delete(range)), transaction.done]);
}
