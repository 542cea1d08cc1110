import type { DBSchema } from 'idb';
import { fire } from '../windowEvents';
import { connectDatabase } from './connectDatabase';
import { damaged, readEach } from './damagedRecords';
import { isDeviceFull } from './inTransaction';
import { losesLateRequests } from './losesLateRequests';
import { withSpaceReserve } from './spaceReserve';
import { forgetText, readStoredTexts, storeText } from './storedText';

interface UnsavedSchema extends DBSchema {
  projects: { key: string; value: { readonly key: string } };
  designs: UnsavedSchema['projects'];
  sessions: UnsavedSchema['projects'];
}

/** A database, its one store, and the name under which texts lie beside it and windows tell each other of them. */
type Place = readonly [database: string, store: 'projects' | 'designs' | 'sessions'];

/**
 * Where a page that ends leaves what it has no time to save: the next page does the saving. Browsers now and then drop what such a page
 * asks of a database, so only what has no room elsewhere goes there. It is one request, and lies apart from everything else, where it would
 * wait for a save that is under way and be given up with it.
 *
 * Pages of an earlier studio may be open beside, and read what lies in `former` places as they know it. So whoever changes the form of what is
 * left gives it a new place; what lies in the former ones, in any form that it has had, is still handed over.
 *
 * `titleOf` says what people call it, who hear of what has to wait for room.
 */
export function createUnsavedStore<
  Left extends { readonly key: string },
  Former extends { readonly key: string } = Left,
>(place: Place, former: readonly Place[], titleOf: (left: Left | Former) => string) {
  const own = openPlace<Left>(place);
  /** What was left before a page stayed after all, and is older than what it leaves next. */
  let forgetLast: (() => void) | undefined;
  const places = [own, ...former.map((each) => openPlace<Former>(each))];

  /**
   * `withLess` says what can do without, as JSON, where all of it has no room. A page that may yet stay is `saving` it as well, and forgets what it has
   * left once that has come about.
   */
  async function leave(left: Left, withLess?: () => string, saving?: Promise<unknown>): Promise<void> {
    const forget = () => own.forget(left.key).catch(() => {});
    forgetLast?.();
    forgetLast = saving && forget;
    if (saving) saving.then(forget, () => {});
    else tellWindows(own.name);
    // Whoever comes back to the very same page goes on there, and has lost nothing.
    globalThis.addEventListener?.('pageshow', forget, { once: true });
    // This holds at most some megabytes.
    const key = own.textPrefix + left.key;
    if (storeText(key, JSON.stringify(left))) return;
    const isThere = withLess !== undefined && storeText(key, withLess());
    if (!isThere) forgetText(key);
    if (losesLateRequests()) {
      if (isThere) return;
      // There the editors save anything larger at once, and only what they are just saving is lost.
      throw new Error('The device has no room for what this page leaves.');
    }
    // The next page may miss what isn't there, so all of it is asked for as well.
    await own.put(left);
  }

  /** What can't be saved waits for the next page. */
  async function handOver(save: (left: Left | Former) => Promise<void>): Promise<void> {
    for (const { read, forget } of places)
      for (const left of await read()) {
        try {
          await withSpaceReserve(() => save(left));
          await forget(left.key);
        } catch (failure) {
          if (isDeviceFull(failure) && 'window' in globalThis)
            fire(window, 'frestovane-edits-wait', { title: titleOf(left) });
          console.warn('What an earlier page could not save waits for the next one:', failure);
        }
      }
  }

  return {
    leave,
    /** Hands over all that earlier pages have left, and later on what other windows leave. */
    saveAll(save: (left: Left | Former) => Promise<void>): Promise<void> {
      // The request of the page that ends may come a little later than its message.
      for (const { listen } of places) listen(() => setTimeout(() => handOver(save).catch(() => {}), 300));
      return handOver(save);
    },
  };
}

/** Those that are open needn't wait for the next page. */
function tellWindows(name: string): void {
  const channel = new BroadcastChannel(name);
  channel.postMessage(null);
  channel.close();
}

function openPlace<Left extends { readonly key: string }>([name, store]: Place) {
  const open = connectDatabase<UnsavedSchema>(name, 1, (created) => {
    created.createObjectStore(store, { keyPath: 'key' });
  });
  const textPrefix = `${name}:`;
  let channel: BroadcastChannel | undefined;
  return {
    name,
    textPrefix,
    async read(): Promise<Left[]> {
      const stored: Left[] = [];
      await readEach(open, store, readingFailures, await (await open()).getAllKeys(store), (left) => {
        if (left && left !== damaged) stored.push(left as Left); // nothing else comes in there
      });
      const texts = readStoredTexts(textPrefix).map((text): Left => JSON.parse(text));
      // What lies in both places is whole in the database.
      const lefts = new Map([...texts, ...stored].map((left) => [left.key, left]));
      return [...lefts.values()];
    },
    async put(left: Left): Promise<void> {
      const transaction = (await open()).transaction(store, 'readwrite');
      const request = transaction.store.put(left);
      transaction.commit();
      await Promise.all([request, transaction.done]);
    },
    async forget(key: string): Promise<void> {
      forgetText(textPrefix + key);
      await (await open()).delete(store, key);
    },
    listen(react: () => void): void {
      // Whoever tries again after a failure listens already.
      channel ??= new BroadcastChannel(name);
      channel.onmessage = react;
    },
  };
}

const readingFailures = { failed: 'What earlier pages have left can’t be read.' };
