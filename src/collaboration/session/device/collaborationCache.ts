import type { DBSchema } from 'idb';
import { generateId } from '#basics';
import { isCollaborationId, isPlainRecord } from '#collaboration/document';
import {
  connectDatabase,
  createUnsavedStore,
  damaged,
  inTransaction,
  jsonWithNames,
  noteReading,
  readRecord,
  type StoreFailureTexts,
  saveLeftWork,
  withNamedTexts,
} from '#platform';
import { type CollaborationRoom, type CollaborationRoomSummary, roomRoles } from '../CollaborationRoom';
import type { CollaborationCacheEntry } from '../SessionState';
import { withPicturesOnce } from './withPicturesOnce';

interface SessionSchema extends DBSchema {
  sessions: { key: string; value: StoredSession };
  summaries: { key: string; value: { key: string; value: CollaborationRoomSummary } };
}

interface StoredSession {
  key: string;
  value: CollaborationCacheEntry;
  /** Milliseconds. */
  savedAt: number;
  /** The name of this state, and of those before it; pages of an earlier studio write none. */
  state?: string;
  earlierStates?: readonly string[];
}

const stateOf = ({ state, savedAt }: StoredSession) => state ?? String(savedAt);

const openCollaborationCache = connectDatabase<SessionSchema>(
  'frestovane-collaboration',
  2,
  async (database, _before, _now, transaction) => {
    if (!database.objectStoreNames.contains('sessions')) database.createObjectStore('sessions', { keyPath: 'key' });
    if (database.objectStoreNames.contains('summaries')) return;
    const summaries = database.createObjectStore('summaries', { keyPath: 'key' });
    for await (const { value: session } of transaction.objectStore('sessions')) {
      const summary = summariseCachedSession(session.value, session.savedAt);
      if (summary) summaries.put({ key: session.key, value: summary });
    }
  },
);

const stores = ['sessions', 'summaries'] as const;

interface ServerAccount {
  origin: string;
  userId: string;
}

const accountPrefix = (origin: string, userId: string) => `${encodeURIComponent(origin)}:${userId}:`;

export function collaborationCacheKey(origin: string, userId: string, roomId: string): string {
  return accountPrefix(origin, userId) + roomId;
}

/** A second window on the same project has a record of its own, under the project's key and this. */
export const windowMark = '~';

/** Beside the summary of each record with edits that the server lacks stands another one, under the record's key and this. */
const unsentMark = `${windowMark}unsent`;

/** Whether there is anything in it that the server doesn't have. */
export function hasWork({ pending, draft, conflict }: CollaborationCacheEntry): boolean {
  return pending.length > 0 || draft.length > 0 || conflict !== undefined;
}

/** What lists of shared projects show of a session while the server can't be reached. */
function summariseCachedSession(entry: unknown, savedAt: number): CollaborationRoomSummary | undefined {
  const room: unknown = isPlainRecord(entry) && entry.room;
  if (!isPlainRecord(room) || !isPlainRecord(room.project)) return undefined;
  const { id, role, revision, updatedAt, project } = room as Partial<Record<keyof CollaborationRoom, unknown>>;
  const { title } = project as { title?: unknown };
  const isWhole =
    isCollaborationId(id) &&
    typeof title === 'string' &&
    (roomRoles as readonly unknown[]).includes(role) &&
    Number.isSafeInteger(revision) &&
    (revision as number) >= 0 &&
    typeof updatedAt === 'string';
  return isWhole
    ? ({ id, title, role, revision, updatedAt, cachedAt: savedAt } as CollaborationRoomSummary)
    : undefined;
}

export async function writeCache(key: string, entry: CollaborationCacheEntry): Promise<void> {
  const earlierStates = ownStates.get(key) ?? [];
  const state = generateId();
  noteStates(key, [...earlierStates, state]);
  await writeSession({ key, value: withPicturesOnce(entry), savedAt: Date.now(), state, earlierStates });
  known = { key, entry };
}

/** Writes a record if what is there by now may give way to it. */
async function writeSession(
  session: StoredSession,
  mayReplace?: (stored: StoredSession | undefined) => boolean,
): Promise<boolean> {
  const { key, value, savedAt } = session;
  return inTransaction(openCollaborationCache, stores, 'readwrite', savingFailures, async (transaction) => {
    const [sessions, summaries] = [transaction.objectStore('sessions'), transaction.objectStore('summaries')];
    if (mayReplace && !mayReplace(await sessions.get(key))) return false;
    sessions.put(session);
    const summary = summariseCachedSession(value, savedAt);
    const [summaryKey] = key.split(windowMark);
    if (summary) summaries.put({ key: summaryKey, value: summary });
    if (summary && hasWork(value)) summaries.put({ key: key + unsentMark, value: summary });
    else summaries.delete(key + unsentMark);
    return true;
  });
}

const savingFailures: StoreFailureTexts = { failed: 'Не удалось сохранить проект на устройстве.' };

/** What the device holds of the session that was read or written last. */
let known: { key: string; entry: CollaborationCacheEntry | undefined } | undefined;

/** The names of all states of a record that this page has read, written or left. */
const ownStates = new Map<string, readonly string[]>();

/** More than come while a page that starts takes over what an earlier one has left. */
const mostStates = 100;

function noteStates(key: string, states: readonly string[]): void {
  ownStates.set(key, states.slice(-mostStates));
}

interface UnsavedSession {
  key: string;
  entry: CollaborationCacheEntry;
  state: string;
  /** What the device may hold by then. */
  madeFrom: readonly string[];
}

/** What pages of an earlier studio leave. */
type FormerSession = Omit<UnsavedSession, 'state' | 'madeFrom'> & { leftAt: number };

const unsaved = createUnsavedStore<UnsavedSession, FormerSession>(
  ['frestovane-left-shared', 'sessions'],
  [['frestovane-unsaved-shared', 'sessions']],
  ({ entry }) => entry.project.title,
);

/** Keeps what a page that ends has no time to write. The next one that reads finds it in its place. */
export function leaveCache(key: string, entry: CollaborationCacheEntry): Promise<void> {
  const madeFrom = ownStates.get(key) ?? [];
  const left = { key, entry, state: generateId(), madeFrom };
  // Whoever comes back to this page goes on from there.
  noteStates(key, [...madeFrom, left.state]);
  return unsaved.leave(left, () => jsonWithNames(left, known?.key === key ? known.entry : undefined));
}

async function takeUnsaved(left: UnsavedSession | FormerSession): Promise<void> {
  const { key } = left;
  const read = async () => (await openCollaborationCache()).get('sessions', key);
  const found = await read();
  const entry = withNamedTexts(left.entry, found?.value);
  const savedAt = Date.now();
  // The first write of a session may not have come about.
  if (!found) return writeCache(key, entry);
  const { state, madeFrom } = 'state' in left ? left : formerStates(left, found);
  await saveLeftWork({
    state,
    bases: madeFrom.map((from) => ({ from })),
    read,
    stateOf,
    edit: async (stored, _, isHeld) =>
      isHeld
        ? { key, value: entry, savedAt, state, earlierStates: [...(stored.earlierStates ?? []), stateOf(stored)] }
        : undefined,
    save: (session, replaced) =>
      writeSession(session, (stored) => stored !== undefined && stateOf(stored) === replaced),
    // The next session puts them on top, like those of another window that is gone.
    keepBeside: () => writeCache(`${key.split(windowMark)[0]}${windowMark}${state}`, entry),
  });
}

/** They have only their time, which counts as long as nobody sets the clock. */
function formerStates({ leftAt }: FormerSession, stored: StoredSession) {
  return { state: `left ${leftAt}`, madeFrom: stored.savedAt <= leftAt ? [stateOf(stored)] : [] };
}

let adopting: Promise<void> | undefined;

/** The store, once all that earlier pages had no time to write stands there. */
async function openWhole(): ReturnType<typeof openCollaborationCache> {
  adopting ??= unsaved.saveAll(takeUnsaved);
  await adopting.catch((failure) => {
    adopting = undefined;
    console.warn('The last edits of an earlier page can’t be read now:', failure);
  });
  return openCollaborationCache();
}

/** Fails with a `DamagedSession` where the device has the record and can't read it now. One that is lost counts as none. */
export async function readCollaborationCache(key: string): Promise<CollaborationCacheEntry | undefined> {
  const stored = await readSession(key);
  if (stored) noteStates(key, [...(stored.earlierStates ?? []), stateOf(stored)]);
  known = { key, entry: stored?.value };
  return stored?.value;
}

/** Nothing takes the place of such a record, which may hold edits that the server lacks. */
export class DamagedSession extends Error {
  constructor() {
    super('Часть совместных проектов сейчас не читается на этом устройстве. Загрузите страницу заново.');
  }
}

async function readSession(key: string): Promise<StoredSession | undefined> {
  const found = await readRecord(openWhole, 'sessions', readingFailures, key);
  const isLost = noteReading(key, found === damaged);
  if (found !== damaged) return found;
  if (!isLost) throw new DamagedSession();
  return undefined;
}

const readingFailures: StoreFailureTexts = { failed: 'Не удалось прочитать проекты на устройстве.' };

/** The keys of what all windows on this project have written. */
export async function listRecords(key: string): Promise<string[]> {
  const database = await openWhole();
  const prefix = key + windowMark;
  const others = await database.getAllKeys('sessions', IDBKeyRange.bound(prefix, `${prefix}\uffff`));
  return (await database.getKey('sessions', key)) === undefined ? others : [key, ...others];
}

/** The project's first record stays, so that it can still be opened without the server. */
export async function dropEdits(key: string): Promise<void> {
  const transaction = (await openCollaborationCache()).transaction(stores, 'readwrite');
  const sessions = transaction.objectStore('sessions');
  transaction.objectStore('summaries').delete(key + unsentMark);
  const stored = await sessions.get(key);
  const left = withoutEdits(key, stored?.value);
  if (stored && left) sessions.put({ ...stored, value: left });
  else sessions.delete(key);
  await transaction.done;
}

/** What stays of a record whose edits are dropped; nothing of one that a further window wrote. */
export function withoutEdits(
  key: string,
  entry: CollaborationCacheEntry | undefined,
): CollaborationCacheEntry | undefined {
  if (!entry || key.includes(windowMark)) return undefined;
  const { room } = entry;
  return { room, pending: [], draft: [], project: room.project };
}

function skipDamaged(failure: unknown): undefined {
  if (!(failure instanceof DamagedSession)) throw failure;
}

/** Forgets a shared project of which nobody here needs anything any more, unless a window has left edits that the server lacks. */
export async function forgetRecords(key: string): Promise<void> {
  const keys = await listRecords(key);
  const transaction = (await openCollaborationCache()).transaction(stores, 'readwrite');
  const sessions = transaction.objectStore('sessions');
  try {
    const records = await Promise.all(keys.map((each) => sessions.get(each)));
    if (!records.some((record) => record && hasWork(record.value))) {
      for (const each of keys) sessions.delete(each);
      transaction.objectStore('summaries').delete(key);
    }
    await transaction.done;
  } catch (failure) {
    // What can't be read may be such edits.
    console.warn('A shared project stays on the device:', failure);
  }
}

/** Removes all shared projects of an account from this device. */
export async function clearCollaborationCache(origin: string, userId: string): Promise<void> {
  const prefix = accountPrefix(origin, userId);
  // What an earlier page has yet to write would come back with the next one that reads.
  const transaction = (await openWhole()).transaction(stores, 'readwrite');
  const range = IDBKeyRange.bound(prefix, `${prefix}\uffff`);
  await Promise.all([...stores.map((store) => transaction.objectStore(store).delete(range)), transaction.done]);
}

/**
 * Gives all shared projects that this device has of an account to another one of the same person. Tells whether there were any. What can't be read now
 * keeps nothing else from going over, and the last such failure is told at the end.
 */
export async function moveCollaborationCache(earlier: ServerAccount, next: ServerAccount): Promise<boolean> {
  const [from, to] = [earlier, next].map(({ origin, userId }) => accountPrefix(origin, userId));
  const database = await openWhole();
  const keys = await database.getAllKeys('sessions', IDBKeyRange.bound(from, `${from}\uffff`));
  let failure: unknown;
  for (const key of keys)
    try {
      const record = await readSession(key);
      const place = to + key.slice(from.length);
      // What the account has already of the project stays, and takes this over like the edits of another window.
      const isTaken = (await database.getKey('sessions', place)) !== undefined;
      if (record) await writeCache(isTaken ? place + windowMark + generateId() : place, record.value);
      await forgetRecord(key);
    } catch (reason) {
      failure = reason;
    }
  if (failure) throw failure;
  await clearCollaborationCache(earlier.origin, earlier.userId);
  return keys.length > 0;
}

async function forgetRecord(key: string): Promise<void> {
  const transaction = (await openCollaborationCache()).transaction(stores, 'readwrite');
  transaction.objectStore('sessions').delete(key);
  for (const summary of [key, key + unsentMark]) transaction.objectStore('summaries').delete(summary);
  await transaction.done;
}

/** The shared projects that can be opened without the server, last used first. */
export function listCachedRooms(origin: string, userId: string): Promise<CollaborationRoomSummary[]> {
  const prefix = accountPrefix(origin, userId);
  return listSummaries(prefix, ({ key, value }) => key === prefix + value.id);
}

/** The shared projects of which this device has edits that the server lacks, last used first. */
export async function listUnsentRooms(origin: string, userId: string): Promise<CollaborationRoomSummary[]> {
  await openWhole();
  const rooms = await listSummaries(accountPrefix(origin, userId), ({ key }) => key.endsWith(unsentMark));
  return rooms.filter(({ id }, k) => rooms.findIndex((room) => room.id === id) === k);
}

async function listSummaries(
  prefix: string,
  isWanted: (record: SessionSchema['summaries']['value']) => boolean,
): Promise<CollaborationRoomSummary[]> {
  const range = IDBKeyRange.bound(prefix, `${prefix}\uffff`);
  const records = await (await openCollaborationCache()).getAll('summaries', range, 500);
  return records
    .filter(isWanted)
    .map(({ value }) => value)
    .sort((a, b) => b.cachedAt - a.cachedAt);
}

export async function readCachedRoom(
  origin: string,
  userId: string,
  roomId: string,
): Promise<CollaborationRoom | undefined> {
  // A window that was closed early may have left the only record, or the newest.
  let newest: CollaborationRoom | undefined;
  for (const key of await listRecords(collaborationCacheKey(origin, userId, roomId))) {
    const room = (await readCollaborationCache(key).catch(skipDamaged))?.room;
    if (room?.id === roomId && !(newest && newest.revision >= room.revision)) newest = room;
  }
  return newest;
}
