/*
 * Pins down when a sync refreshes, when it returns without doing so and when it stops, with the
 * server's answers, the session and the refresh replaced by options. Time is faked because the
 * controller measures its 90 seconds with Date.now(). createLibrary builds a new controller for
 * each case, so no learned revision or refresh time carries over. The tests of overlapping runs
 * hold each refresh open and finish it by hand.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { type CloudSyncOptions, createCloudSyncController } from './createCloudSyncController';

beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

/**
 * `revision` and `refresh` are taken out so that a replacement is still wrapped in vi.fn and its
 * calls can be counted; other changes replace the defaults as they are.
 */
function createLibrary({ revision, refresh, ...changes }: Partial<CloudSyncOptions> = {}) {
  const options = {
    userId: 'anna',
    current: () => true,
    revision: vi.fn(revision ?? (async () => ({ revision: '1', userId: 'anna' }))),
    session: async () => 'anna',
    accountChanged: vi.fn(),
    refresh: vi.fn(refresh ?? (async () => {})),
    ...changes,
  };
  return { ...options, ...createCloudSyncController(options) };
}

const failure = (status: number) => Object.assign(new Error('Сервер недоступен'), { status });

test('the libraries are compared when the server’s revision has changed, or when forced', async () => {
  const { sync, refresh, revision } = createLibrary();
  await sync();
  await sync();
  expect(refresh).toHaveBeenCalledTimes(1);
  await sync(true);
  expect(refresh).toHaveBeenCalledTimes(2);
  revision.mockResolvedValue({ revision: '2', userId: 'anna' });
  await sync();
  expect(refresh).toHaveBeenCalledTimes(3);
});

// In each case hasRevisions turns false for good, so the server is asked for its revision once
// over all five syncs.
test.each<[string, CloudSyncOptions['revision']]>([
  ['doesn’t know the question', () => Promise.reject(failure(404))],
  ['answers with a page', () => Promise.reject(new SyntaxError('<'))],
  ['has no revision', async () => ({ revision: '' })],
])('a server that %s is compared with every 90 seconds', async (_, ask) => {
  const { sync, refresh, revision, invalidate } = createLibrary({ revision: ask });
  await sync();
  vi.advanceTimersByTime(89_999);
  // 89,999 ms is still under the limit. The forced refresh restarts the count, so the next one is
  // due 90,000 ms after it; invalidate() drops the time altogether.
  await sync();
  expect(refresh).toHaveBeenCalledTimes(1);
  await sync(true);
  vi.advanceTimersByTime(90_000);
  await sync();
  expect(refresh).toHaveBeenCalledTimes(3);
  invalidate();
  await sync();
  expect(refresh).toHaveBeenCalledTimes(4);
  expect(revision).toHaveBeenCalledOnce();
});

// The session is asked only where the answer names no user; there, undefined differs from 'anna'
// too.
test.each([
  ['the revision’s answer', { revision: async () => ({ revision: '1', userId: 'boris' }) }],
  ['the session', { revision: async () => ({ revision: '1' }), session: async () => undefined }],
])('another user in %s ends the sync', async (_, changes) => {
  const { sync, refresh, accountChanged } = createLibrary(changes);
  await sync();
  expect(accountChanged).toHaveBeenCalledOnce();
  expect(refresh).not.toHaveBeenCalled();
});

test('a failure records nothing, so that the next sync compares again', async () => {
  const { sync, refresh, revision } = createLibrary();
  refresh.mockRejectedValueOnce(new Error('Нет места'));
  await expect(sync()).rejects.toThrow('Нет места');
  // A 503 must reach the caller, unlike the 404 above, which stands for a missing question.
  revision.mockRejectedValueOnce(failure(503));
  await expect(sync()).rejects.toThrow('Сервер недоступен');
  await sync();
  expect(refresh).toHaveBeenCalledTimes(2);
});

test('a running sync is joined, and followed by a forced one', async () => {
  const finish: (() => void)[] = [];
  const { sync, refresh } = createLibrary({ refresh: () => new Promise<void>((done) => finish.push(done)) });
  const running = sync();
  // The very same promise comes back, which an async `sync` could not give.
  expect(sync()).toBe(running);
  const forced = sync(true);
  await vi.waitFor(() => expect(refresh).toHaveBeenCalledTimes(1));
  finish[0]();
  await running;
  await vi.waitFor(() => expect(refresh).toHaveBeenCalledTimes(2));
  finish[1]();
  await forced;
});

test('after an invalidation the old run counts for nothing, and what waited for it is dropped', async () => {
  const finish: (() => void)[] = [];
  const { sync, invalidate, refresh } = createLibrary({
    refresh: () => new Promise<void>((done) => finish.push(done)),
  });
  const old = sync();
  const forced = sync(true);
  await vi.waitFor(() => expect(refresh).toHaveBeenCalledTimes(1));
  invalidate();
  // The old run's isCurrent compares records, and invalidate() has replaced the record.
  expect(refresh.mock.calls[0][0]()).toBe(false);
  finish[0]();
  await Promise.all([old, forced]);
  expect(refresh).toHaveBeenCalledTimes(1);
  const next = sync();
  await vi.waitFor(() => expect(refresh).toHaveBeenCalledTimes(2));
  finish[1]();
  await next;
});
