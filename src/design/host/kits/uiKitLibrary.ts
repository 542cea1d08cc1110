/*
 * Keeps UI kits in IndexedDB, whole in one store and as short summaries in another, so that a list
 * can be read without the projects inside the kits. Saving and deleting touch both stores in one
 * transaction, which keeps a summary from standing without its kit; a bookmark changes the summary
 * alone. After each change has gone through, a window event is fired, and a shelf that listens
 * reads its list again.
 */
import type { DBSchema } from 'idb';
import { connectDatabase, damaged, fire, inTransaction, newestFirst, readRecord } from '#platform';
import { parseUiKit } from './parseUiKit';
import type { UiKit, UiKitSummary } from './UiKit';

interface KitSchema extends DBSchema {
  kits: { key: string; value: { id: string; kit: UiKit } };
  summaries: { key: string; value: UiKitSummary };
}

type Stores = ['kits', 'summaries'];
const stores: Stores = ['kits', 'summaries'];

/**
 * IndexedDB lets stores be created only while the version changes, so another store needs a higher
 * number than 1 here.
 */
const connect = connectDatabase<KitSchema>('frestovane-vector-kits', 1, (database) => {
  database.createObjectStore('kits', { keyPath: 'id' });
  database.createObjectStore('summaries', { keyPath: 'metadata.id' });
});

async function openUiKitDatabase() {
  if (!('indexedDB' in globalThis)) throw new Error('Библиотека UI Kits доступна в приложении или браузере.');
  return connect();
}

/** The kits on this device, the last changed first. */
export async function listLocalUiKits(): Promise<UiKitSummary[]> {
  const summaries = await (await openUiKitDatabase()).getAll('summaries');
  return summaries.sort(newestFirst);
}

/** A kit, if this device has it and can read it. */
export async function readLocalUiKit(id: string): Promise<UiKit | undefined> {
  // A damaged record comes back as undefined, just like a missing one, so callers have a single
  // case to handle.
  const found = await readRecord(openUiKitDatabase, 'kits', readingFailures, id);
  return found === damaged ? undefined : found?.kit;
}

/** Keeps a kit's file. One with the same id gives way to it, and leaves it its bookmark. */
export async function saveUiKit(text: string): Promise<UiKitSummary> {
  // Parsing comes before the transaction, so a refused file throws with nothing written.
  const kit = parseUiKit(text);
  const { metadata, components } = kit;
  const now = new Date().toISOString();
  const summary = await inTransaction(openUiKitDatabase, stores, 'readwrite', savingFailures, async (transaction) => {
    const summaries = transaction.objectStore('summaries');
    // A first save starts unbookmarked and imported now. A later one keeps both values, and only
    // `updatedAt` moves.
    const { bookmarked = false, importedAt = now } = (await summaries.get(metadata.id)) ?? {};
    const layerCount = components.reduce((sum, { project }) => sum + project.layers.length, 0);
    const componentCount = components.length;
    const kept = { metadata, componentCount, layerCount, bookmarked, importedAt, updatedAt: now };
    await Promise.all([transaction.objectStore('kits').put({ id: metadata.id, kit }), summaries.put(kept)]);
    return kept;
  });
  announceUiKitsChanged();
  return summary;
}

export async function setUiKitBookmark(id: string, bookmarked: boolean): Promise<void> {
  await inTransaction(openUiKitDatabase, stores, 'readwrite', bookmarkFailures, async (transaction) => {
    const summaries = transaction.objectStore('summaries');
    const stored = await summaries.get(id);
    if (!stored) throw new Error('UI Kit не найден в библиотеке.');
    // The new `updatedAt` also moves the kit to the front of the list.
    await summaries.put({ ...stored, bookmarked, updatedAt: new Date().toISOString() });
  });
  announceUiKitsChanged();
}

export async function deleteLocalUiKit(id: string): Promise<void> {
  // IndexedDB does not fail on a key that is absent, so deleting an unknown id succeeds, too.
  await inTransaction(openUiKitDatabase, stores, 'readwrite', deletingFailures, (transaction) =>
    Promise.all(stores.map((name) => transaction.objectStore(name).delete(id))),
  );
  announceUiKitsChanged();
}

function announceUiKitsChanged(): void {
  if ('window' in globalThis) fire(window, 'frestovane-vector-kits-changed');
}

const readingFailures = { failed: 'Не удалось прочитать UI Kit на устройстве.' };
const savingFailures = { failed: 'Не удалось сохранить UI Kit на устройстве.' };
const bookmarkFailures = { failed: 'Не удалось сохранить закладку UI Kit.' };
const deletingFailures = { failed: 'Не удалось удалить UI Kit.' };
