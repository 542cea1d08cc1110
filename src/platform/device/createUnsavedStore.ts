import type { DBSchema } from 'idb';
import { connectDatabase } from './connectDatabase';
import { losesLateRequests } from './losesLateRequests';
import { jsonWithNames } from './namedTexts';
import { forgetText, readStoredTexts, storeText } from './storedText';

interface UnsavedSchema extends DBSchema {
  projects: { key: string; value: { readonly key: string } };
  designs: UnsavedSchema['projects'];
  sessions: UnsavedSchema['projects'];
}

/**
 * Where a page that ends leaves what it has no time to save: the next page does the saving. Browsers now and then drop what such a page
 * asks of a database, so only what has no room elsewhere goes there. It is one request, and lies apart from everything else, where it would
 * wait for a save that is under way and be given up with it.
 */
export function createUnsavedStore<Left extends { readonly key: string }>(
  database: string,
  name: 'projects' | 'designs' | 'sessions',
) {
  const open = connectDatabase<UnsavedSchema>(database, 1, (created) => {
    created.createObjectStore(name, { keyPath: 'key' });
  });
  const textPrefix = `${database}:`;
  let listening: BroadcastChannel | undefined;

  /** Of the long texts that `known` has as well, only the names are left where all of them have no room: see `withNamedTexts`. */
  async function leave(left: Left, known?: unknown): Promise<void> {
    // Windows that are open needn't wait for the next page.
    const channel = new BroadcastChannel(database);
    channel.postMessage(null);
    channel.close();
    // Whoever comes back to the very same page goes on there, and has lost nothing.
    globalThis.addEventListener?.('pageshow', () => forget(left.key).catch(() => {}), { once: true });
    // This holds at most some megabytes.
    const key = textPrefix + left.key;
    if (storeText(key, JSON.stringify(left))) return;
    const isNamed = known !== undefined && storeText(key, jsonWithNames(left, known));
    if (!isNamed) forgetText(key);
    if (losesLateRequests()) {
      if (isNamed) return;
      // There the editors save anything larger at once, and only what they are just saving is lost.
      throw new Error('The device has no room for what this page leaves.');
    }
    // Another window may delete what has only its name there, so all of it is asked for as well. The next page takes whichever it finds.
    const transaction = (await open()).transaction(name, 'readwrite');
    const request = transaction.store.put(left);
    transaction.commit();
    await Promise.all([request, transaction.done]);
  }

  async function forget(key: string): Promise<void> {
    await (await open()).delete(name, key);
    forgetText(textPrefix + key);
  }

  /** What can't be saved waits for the next page. */
  async function handOver(save: (left: Left) => Promise<void>): Promise<void> {
    const stored = (await (await open()).getAll(name)) as Left[]; // nothing else comes in there
    const texts = readStoredTexts(textPrefix).map((text): Left => JSON.parse(text));
    for (const left of [...stored, ...texts]) {
      try {
        await save(left);
        await forget(left.key);
      } catch (failure) {
        console.warn('What an earlier page could not save waits for the next one:', failure);
      }
    }
  }

  return {
    leave,
    /** Hands over all that earlier pages have left, and later on what other windows leave. */
    saveAll(save: (left: Left) => Promise<void>): Promise<void> {
      // Whoever tries again after a failure listens already.
      listening ??= new BroadcastChannel(database);
      // The request of the page that ends may come a little later than its message.
      listening.onmessage = () => setTimeout(() => handOver(save).catch(() => {}), 300);
      return handOver(save);
    },
  };
}
