/*
 * Checks what the device keeps of shared sessions, from the store and the claims of windows up to
 * the record of one session, with IndexedDB in memory. The tests that use the store share one
 * database, so they keep apart by user or room. The first one must stay first: it makes the
 * database at version 1, which fails once version 2 has been opened. Another page is a fresh
 * import after `vi.resetModules()`, since what a page knows of a record's states stands in
 * variables of its module. The tests of `DeviceRecord` replace the store with plain functions.
 */
import 'fake-indexeddb/auto';
import { serialize } from 'node:v8';
import { openDB } from 'idb';
import { expect, onTestFinished, test, vi } from 'vitest';
import type { Layer } from '#animation/document';
import { sharedStar, withLayer } from '#collaboration/document/testing';
import { createSmallStorage, createTestClock, leftWorkCases } from '#platform/testing';
import type { CollaborationCacheEntry } from '../SessionState';
import { type ClaimedRecord, claimRecord } from './claimRecord';
import {
  clearCollaborationCache,
  collaborationCacheKey,
  DamagedSession,
  forgetRecords,
  leaveCache,
  listCachedRooms,
  listUnsentRooms,
  moveCollaborationCache,
  readCachedRoom,
  readCollaborationCache,
  writeCache,
} from './collaborationCache';
import { DeviceRecord } from './DeviceRecord';

const origin = 'https://studio.test';

/**
 * `change` touches the room alone and wins over the defaults. Without pending edits, a draft or a
 * conflict `hasWork` is false, so a test that needs something unsent has to add it to the result.
 */
function entryOf(id: string, change: object = {}): CollaborationCacheEntry {
  const project = sharedStar();
  const room = {
    id,
    revision: 3,
    role: 'editor',
    archived: false,
    members: [],
    project,
    updatedAt: project.updatedAt,
    ...change,
  };
  return { room: room as CollaborationCacheEntry['room'], pending: [], draft: [], project };
}

test('rooms that an earlier version kept are listed, and one account’s are removed without those of another', async () => {
  // Version 1 has no summaries. They come about when the first call below opens version 2, whose
  // upgrade goes through the sessions stored here.
  const old = await openDB('frestovane-collaboration', 1, {
    upgrade: (database) => void database.createObjectStore('sessions', { keyPath: 'key' }),
  });
  // `old-0` has revision 3 and gets a summary. `old-1` has -1, which no whole room can have, so
  // the upgrade passes over it and the list lacks it.
  for (const [k, change] of [{}, { revision: -1 }].entries()) {
    const key = collaborationCacheKey(origin, 'anna', `old-${k}`);
    await old.put('sessions', { key, value: entryOf(`old-${k}`, change), savedAt: 1 });
  }
  // A connection left open at version 1 would block the upgrade.
  old.close();

  const key = collaborationCacheKey(origin, 'anna', 'new');
  await writeCache(key, entryOf('new'));
  // `anna2` begins with `anna`, but the account's prefix ends with a colon, so the range that is
  // cleared below doesn't reach it.
  await writeCache(collaborationCacheKey(origin, 'anna2', 'other'), entryOf('other'));
  expect((await listCachedRooms(origin, 'anna')).map(({ id, title }) => [id, title])).toEqual([
    ['new', 'Звезда'],
    ['old-0', 'Звезда'],
  ]);
  expect((await readCachedRoom(origin, 'anna', 'new'))?.revision).toBe(3);

  await clearCollaborationCache(origin, 'anna');
  expect(await readCollaborationCache(key)).toBeUndefined();
  expect(await listCachedRooms(origin, 'anna2')).toHaveLength(1);
});

test('shared projects of an account that is lost go to the next one of the same person, beside what that has already', async () => {
  const keyOf = (userId: string, id: string) => collaborationCacheKey(origin, userId, id);
  const vera = { origin, userId: 'vera' };
  // A conflict alone counts as work, so the project is listed as unsent though nothing is pending.
  await writeCache(keyOf('vera', 'alone'), { ...entryOf('alone'), conflict: 'Нет доступа' });
  await writeCache(keyOf('vera', 'both'), { ...entryOf('both'), conflict: 'Нет доступа' });
  await writeCache(keyOf('vera 2', 'both'), entryOf('both', { revision: 5 }));
  // `alone` finds its place free and goes there. The place of `both` is taken, so it goes under
  // that key, the window mark and a new id.
  expect(await moveCollaborationCache(vera, { origin, userId: 'vera 2' })).toBe(true);
  expect(await moveCollaborationCache(vera, { origin, userId: 'vera 2' })).toBe(false);
  expect(await listCachedRooms(origin, 'vera')).toEqual([]);
  const unsent = (await listUnsentRooms(origin, 'vera 2')).map(({ id }) => id);
  expect(unsent.sort()).toEqual(['alone', 'both']);
  // Both records are read: 5 was there before, 3 came over, and the higher revision wins.
  expect((await readCachedRoom(origin, 'vera 2', 'both'))?.revision).toBe(5);
  expect(await readCachedRoom(origin, 'vera 2', 'alone')).toMatchObject({ id: 'alone' });
});

test('what changes at the moment when all was written is written, too', async () => {
  let work = 'first';
  const kept = new Map<string, CollaborationCacheEntry>();
  let later: Promise<void> | undefined;
  const record = new DeviceRecord({
    clock: createTestClock(),
    key: 'key',
    claimRecord: async (key) => ({ key, takeLeft: async () => {}, release() {} }),
    readCache: async () => undefined,
    writeCache: async (key, entry) => void kept.set(key, entry),
    leaveCache: async () => {},
    dropEdits: async () => {},
    leaveIfOutdated: async () => false,
    entry: () => entryOf(work),
    // Called while the first write still counts as under way. `durable` therefore waits for that
    // one, finds version 1 saved where it needs 2, and writes again. Without that second round
    // `second` would never reach the device.
    onSaved() {
      // Each write ends here, so without this the test would ask for another one forever.
      if (later) return;
      work = 'second';
      record.markDirty();
      later = record.durable();
    },
    onFailure() {},
  });
  // Before this the record is unread, and `durable` would return without writing anything.
  await record.read();
  record.markDirty();
  await record.durable();
  await later;
  expect(kept.get('key')?.room.id).toBe('second');
});

test('a session whose record can’t be read goes on in a place of its own, and writes nothing over it', async () => {
  const places = ['project', 'beside'];
  const released: string[] = [];
  const written: string[] = [];
  const record = new DeviceRecord({
    clock: createTestClock(),
    key: 'project',
    // The first claim gives `project`. Its record is damaged, so the session claims again and gets
    // `beside`.
    claimRecord: async () => {
      const key = places.shift() ?? '';
      return { key, takeLeft: async () => {}, release: () => void released.push(key) };
    },
    readCache: () => Promise.reject(new DamagedSession()),
    writeCache: async (key) => void written.push(key),
    leaveCache: async () => {},
    dropEdits: async () => {},
    leaveIfOutdated: async () => false,
    entry: () => entryOf('room'),
    onSaved() {},
    onFailure() {},
  });
  expect(await record.read()).toBeUndefined();
  record.markDirty();
  await record.durable();
  record.close();
  // `project` is held until the session closes, so that no other window gets at the damaged
  // record. One `close` gives back both; they are sorted because their order doesn't matter.
  expect([written, released.sort()]).toEqual([['beside'], ['beside', 'project']]);
});

/** The locks of a browser. */
function createLocks(): Pick<LockManager, 'request' | 'query'> {
  const held = new Set<string>();
  return {
    async request(name: string, _: LockOptions, use: LockGrantedCallback<unknown>) {
      // Answers at once with no lock, as `ifAvailable` asks for. The options aren't looked at, so
      // a request that means to wait would not.
      if (held.has(name)) return use(null);
      held.add(name);
      // The lock lasts until the promise of the callback settles, which is what `release` of a
      // claim brings about.
      await use({ name, mode: 'exclusive' });
      held.delete(name);
    },
    query: async () => ({ held: [...held].map((name) => ({ name })) }),
  } as LockManager;
}

test.each([
  ['locks', 'vera', createLocks()],
  ['no locks', 'boris', undefined],
])(
  'where windows have %s, each has a record of its own, and one that is open gets what others left',
  async (_, userId, locks) => {
    // Without `locks` the claims are settled by messages between the windows instead.
    vi.stubGlobal('navigator', { locks });
    onTestFinished(() => void vi.unstubAllGlobals());
    const key = collaborationCacheKey(origin, userId, 'room');
    const leftTo = async ({ takeLeft }: ClaimedRecord) => {
      const keys: string[] = [];
      await takeLeft(async (left) => void keys.push(left));
      return keys;
    };
    const [first, second] = await Promise.all([claimRecord(key), claimRecord(key)]);
    // By messages the smaller id wins, so either window may have the project's key. Sorting puts
    // that first, since the other key only continues it.
    const claimed = [first.key, second.key].sort();
    expect(claimed[0]).toBe(key);
    expect(claimed[1]).toContain(`${key}~`);
    for (const each of claimed) await writeCache(each, entryOf('room'));
    // Two records, but one summary: it stands under the part of the key before the mark.
    expect(await listCachedRooms(origin, userId)).toHaveLength(1);
    expect(await leftTo(first)).toEqual([]);

    first.release();
    // The keys are only collected and nothing is dropped, so the records are still there for
    // `next`.
    expect(await leftTo(second)).toEqual([first.key]);
    second.release();
    const next = await claimRecord(key);
    expect(next.key).toBe(key);
    expect(await leftTo(next)).toEqual([claimed[1]]);
    next.release();
  },
);

test('a project that was left is forgotten, but for edits that the server lacks', async () => {
  const keys = ['plain', 'edited'].map((id) => collaborationCacheKey(origin, 'galina', id));
  for (const key of keys) await writeCache(key, entryOf(key.split(':').at(-1) ?? ''));
  // One record with work keeps all records of its project, also the first one, which has none.
  await writeCache(`${keys[1]}~2`, { ...entryOf('edited'), conflict: 'Не подходит' });
  for (const key of keys) await forgetRecords(key);
  expect((await listCachedRooms(origin, 'galina')).map(({ id }) => id)).toEqual(['edited']);
  expect(await readCachedRoom(origin, 'galina', 'plain')).toBeUndefined();
  expect(await readCachedRoom(origin, 'galina', 'edited')).toBeDefined();
});

test('without the server the newest state opens that any window has kept', async () => {
  const key = collaborationCacheKey(origin, 'anna', 'windows');
  // The newest is neither first nor last, so the order of reading can't give the right answer by
  // chance.
  for (const [k, revision] of [3, 7, 5].entries()) {
    await writeCache(k ? `${key}~${k}` : key, entryOf('windows', { revision }));
  }
  expect((await readCachedRoom(origin, 'anna', 'windows'))?.revision).toBe(7);
});

test('what a page that ends has no time to write is there for the next one', async () => {
  const key = collaborationCacheKey(origin, 'anna', 'left');
  await writeCache(key, entryOf('left'));
  vi.resetModules();
  await leaveCache(key, entryOf('left', { revision: 4 }));
  // A page takes over left work once, and this one has done so in earlier tests. Only a fresh
  // module looks for it again.
  const nextPage = await import('./collaborationCache');
  expect((await nextPage.readCollaborationCache(key))?.room.revision).toBe(4);
});

/** The server has what came back from a backup, and tells who may still open a project. */
const casesHere = leftWorkCases.filter(([, before]) => !before.includes('backup') && !before.includes('deletion'));

test.each(casesHere)(
  'the last edits of a page, by a clock that was set back, meet %s',
  async (about, before, edits) => {
    const key = collaborationCacheKey(origin, 'dasha', about);
    const withEdits = (...ids: string[]) =>
      ({
        ...entryOf('cases'),
        pending: ids.map((id) => ({ operation: { id } })),
      }) as unknown as CollaborationCacheEntry;
    const openPage = () => {
      vi.resetModules();
      return import('./collaborationCache');
    };
    const page = await openPage();
    await page.writeCache(key, withEdits('first'));
    if (before.includes('save')) await page.writeCache(key, withEdits('first', 'own'));
    // The other page gives the record a state that the first page has never seen.
    if (before.includes('edit elsewhere')) {
      const other = await openPage();
      const { pending } = (await other.readCollaborationCache(key)) ?? withEdits();
      await other.writeCache(key, withEdits(...pending.map(({ operation }) => operation.id), 'other'));
    }
    // What was left names the states it was made from, so the time has no say in whether it may
    // replace the record.
    vi.spyOn(Date, 'now').mockReturnValue(0);
    await page.leaveCache(key, withEdits('first', 'own'));
    vi.restoreAllMocks();
    const next = await openPage();
    const records = await Promise.all((await next.listRecords(key)).map(next.readCollaborationCache));
    // An edit may stand in both records: `first, other` and `first, own` make three edits, not
    // four.
    const found = new Set(records.flatMap((entry) => entry?.pending.map(({ operation }) => operation.id)));
    expect([...found].sort()).toEqual(edits);
    expect(records).toHaveLength(before.includes('edit elsewhere') ? 2 : 1);
  },
);

test('of a project with large pictures, a page that ends needs only leave what the device lacks', async () => {
  vi.stubGlobal('navigator', { vendor: 'Apple Computer, Inc.' });
  vi.stubGlobal('localStorage', createSmallStorage(10_000));
  const key = collaborationCacheKey(origin, 'anna', 'pictures');
  const notes = 'A'.repeat(20_000);
  // Must come right before leaving: only the session read or written last can spare the left copy
  // its long texts. The notes are twice as long as the number given to the small storage.
  await writeCache(key, entryOf('pictures', { notes }));
  await leaveCache(key, entryOf('pictures', { notes, revision: 4 }));
  vi.resetModules();
  const nextPage = await import('./collaborationCache');
  expect((await nextPage.readCollaborationCache(key))?.room).toMatchObject({ notes, revision: 4 });
  vi.unstubAllGlobals();
});

test('the device keeps a picture once, wherever it shows', async () => {
  const key = collaborationCacheKey(origin, 'anna', 'once');
  const source = `data:image/png;base64,${'A'.repeat(100_000)}`;
  // A new object each time, so that the test itself shares none between the four places where the
  // picture shows.
  const shown = () => ({ tracks: {}, image: { source, width: 1, height: 1 } }) as Partial<Layer>;
  const projectWith = (...ids: string[]) => ids.reduce((project, id) => withLayer(project, id, shown()), sharedStar());
  const { room, ...entry } = entryOf('once');
  const changes = [{ path: [], beforeExists: false, before: null, afterExists: true, after: shown() }];
  const kept = {
    ...entry,
    room: { ...room, project: projectWith('star') },
    project: projectWith('star', 'box'),
    undo: [{ changes, label: 'Картинка', operationId: 'a' }],
  };
  await writeCache(key, kept);
  const read = await readCollaborationCache(key);
  expect(read).toEqual(kept);
  // Equality can't tell shared objects from copies, but the size can: an object met again is
  // written as a reference. One source takes about 100,000 bytes, and two would pass the limit.
  expect(serialize(read).length).toBeLessThan(2 * source.length);
});

test('nothing that a page had no time to write comes back after its account was deleted', async () => {
  const key = collaborationCacheKey(origin, 'vera', 'left');
  vi.resetModules();
  await leaveCache(key, entryOf('left'));
  const nextPage = await import('./collaborationCache');
  // Clearing first brings the left session into the store and then deletes it there. Otherwise the
  // read below would bring it back.
  await nextPage.clearCollaborationCache(origin, 'vera');
  expect(await nextPage.readCollaborationCache(key)).toBeUndefined();
});
