import type { DBSchema } from 'idb';
import { connectDatabase } from './connectDatabase';
import { isDeviceFull } from './inTransaction';
import { losesLateRequests } from './losesLateRequests';

interface ReserveSchema extends DBSchema {
  reserve: { key: string; value: Blob | '' };
}

/**
 * Keeps some room of this device for what its user makes, before anything comes that could also stay in the cloud.
 * False when there is none left for it. Browsers don't tell how much there is.
 */
export async function fillSpaceReserve(): Promise<boolean> {
  // On a nearly full device it would take the room of what is being saved.
  await saving;
  filling ??= fill().finally(() => {
    filling = undefined;
  });
  return filling;
}

let saving: Promise<unknown> = Promise.resolve();

let filling: Promise<boolean> | undefined;

async function fill(): Promise<boolean> {
  try {
    const database = await open();
    if (await database.count('reserve')) return true;
    // Nothing that a browser could pack.
    const part = crypto.getRandomValues(new Uint8Array(partSize));
    await database.put('reserve', new Blob(Array(reserveSize / partSize).fill(part)), key);
    return true;
  } catch (failure) {
    // Where no reserve can be kept, everything else goes on without.
    return !isDeviceFull(failure);
  }
}

/**
 * For editors that have something unsaved. Before it takes anything large, Chromium looks how much room there is, unless the studio has written
 * something within half a minute; what comes from a page that has ended by then is lost. So it looks while the page is still there.
 */
export async function lookForRoom(): Promise<void> {
  if (losesLateRequests() || Date.now() < lookAgainAt) return;
  lookAgainAt = Date.now() + 10_000;
  try {
    const { store, done } = (await open()).transaction('reserve', 'readwrite');
    await Promise.all([store.put('', 'mark'), store.delete('mark'), done]);
  } catch {
    // Whoever saves hears of it.
  }
}

let lookAgainAt = 0;

/** Saves what the user made, and once more with the reserve's room where the device has none for it. */
export function withSpaceReserve<Result>(save: () => Promise<Result>): Promise<Result> {
  const saved = saveWithReserve(save);
  // With its results each would keep those of all saves before it.
  saving = Promise.allSettled([saving, saved]).then(() => {});
  return saved;
}

async function saveWithReserve<Result>(save: () => Promise<Result>): Promise<Result> {
  try {
    return await save();
  } catch (failure) {
    if (!isDeviceFull(failure) || !(await giveUp())) throw failure;
    return save();
  }
}

/** The same for what belongs to a scope, and then with the room of what others have here and can get again. */
export function withRoom<Result>(scope: string, save: () => Promise<Result>): Promise<Result> {
  return withRoomOfOthers(scope, () => withSpaceReserve(save));
}

/** Keeps what belongs to a scope, if need be in the place of what others have here and can get again. The reserve stays. */
export async function withRoomOfOthers<Result>(scope: string, keep: () => Promise<Result>): Promise<Result> {
  try {
    return await keep();
  } catch (failure) {
    if (!isDeviceFull(failure) || !(await makeRoom(scope))) throw failure;
    return withRoomOfOthers(scope, keep);
  }
}

/** Says how room is made on a full device for what belongs to a scope. `make` tells whether there was anything that could go. */
export function offerRoom(make: typeof makeRoom): void {
  makeRoom = make;
}

let makeRoom = async (_scope: string): Promise<boolean> => false;

/** Whether there was any, or just then was to be, which takes as much room. */
async function giveUp(): Promise<boolean> {
  const isFilling = filling !== undefined;
  const database = await open();
  const isThere = (await database.count('reserve')) > 0;
  await database.delete('reserve', key);
  return isThere || isFilling;
}

const open = connectDatabase<ReserveSchema>('frestovane-reserve', 1, (database) => {
  database.createObjectStore('reserve');
});

const key = 'room';

const partSize = 64 * 1024;

/** Bytes: as much as a project may have in the cloud, since each save writes all of it beside the old one. */
const reserveSize = 12 * 1024 * 1024;
