import type { DBSchema } from 'idb';
import { isCollaborationId, isPlainRecord } from '#collaboration/document';
import { connectDatabase } from '#platform';
import { type CollaborationRoom, type CollaborationRoomSummary, roomRoles } from '../CollaborationRoom';
import type { CollaborationCacheEntry } from '../SessionState';

interface SessionSchema extends DBSchema {
  sessions: { key: string; value: StoredSession };
  summaries: { key: string; value: { key: string; value: CollaborationRoomSummary } };
}

interface StoredSession {
  key: string;
  value: CollaborationCacheEntry;
  /** Milliseconds. */
  savedAt: number;
}

export const openCollaborationCache = connectDatabase<SessionSchema>(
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

const accountPrefix = (origin: string, userId: string) => `${encodeURIComponent(origin)}:${userId}:`;

export function collaborationCacheKey(origin: string, userId: string, roomId: string): string {
  return accountPrefix(origin, userId) + roomId;
}

/** A second window on the same project has a record of its own, under the project's key and this. */
export const windowMark = '~';

/** What lists of shared projects show of a session while the server can't be reached. */
export function summariseCachedSession(entry: unknown, savedAt: number): CollaborationRoomSummary | undefined {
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
  const savedAt = Date.now();
  const transaction = (await openCollaborationCache()).transaction(stores, 'readwrite');
  transaction.objectStore('sessions').put({ key, value: entry, savedAt });
  const summary = summariseCachedSession(entry, savedAt);
  const [summaryKey] = key.split(windowMark);
  if (summary) transaction.objectStore('summaries').put({ key: summaryKey, value: summary });
  await transaction.done;
}

export async function readCollaborationCache(key: string): Promise<CollaborationCacheEntry | undefined> {
  return (await (await openCollaborationCache()).get('sessions', key))?.value;
}

/** The keys of what other windows on this project have written. */
export async function listWindowRecords(key: string): Promise<string[]> {
  const prefix = key + windowMark;
  return (await openCollaborationCache()).getAllKeys('sessions', IDBKeyRange.bound(prefix, `${prefix}\uffff`));
}

export async function deleteCached(key: string): Promise<void> {
  await (await openCollaborationCache()).delete('sessions', key);
}

/** Removes all shared projects of an account from this device. */
export async function clearCollaborationCache(origin: string, userId: string): Promise<void> {
  const prefix = accountPrefix(origin, userId);
  const transaction = (await openCollaborationCache()).transaction(stores, 'readwrite');
  const range = IDBKeyRange.bound(prefix, `${prefix}\uffff`);
  await Promise.all([...stores.map((store) => transaction.objectStore(store).delete(range)), transaction.done]);
}

/** The shared projects that can be opened without the server, last used first. */
export async function listCachedRooms(origin: string, userId: string): Promise<CollaborationRoomSummary[]> {
  const prefix = accountPrefix(origin, userId);
  const range = IDBKeyRange.bound(prefix, `${prefix}\uffff`);
  const records = await (await openCollaborationCache()).getAll('summaries', range, 500);
  return records
    .filter(({ key, value }) => key === prefix + value.id)
    .map(({ value }) => value)
    .sort((a, b) => b.cachedAt - a.cachedAt);
}

export async function readCachedRoom(
  origin: string,
  userId: string,
  roomId: string,
): Promise<CollaborationRoom | undefined> {
  const entry = await readCollaborationCache(collaborationCacheKey(origin, userId, roomId));
  return entry?.room.id === roomId ? entry.room : undefined;
}
