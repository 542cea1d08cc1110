/*
 * Runs the reserve against an IndexedDB in memory. A full device is played by saves that reject
 * with `full`, or by a `put` that throws it. The tests share one module and database, so what one
 * leaves in the reserve meets the next.
 */
import 'fake-indexeddb/auto';
import { setFlagsFromString } from 'node:v8';
import { runInNewContext } from 'node:vm';
import { expect, test, vi } from 'vitest';
import { fillSpaceReserve, withSpaceReserve } from './spaceReserve';

const full = new DOMException('', 'QuotaExceededError');

test('on a full device work is saved in the reserve’s room, once for each time that it was filled', async () => {
  const save = () => withSpaceReserve(vi.fn().mockRejectedValueOnce(full).mockResolvedValue('saved'));
  await expect(save()).rejects.toBe(full);
  for (let k = 0; k < 2; k++) {
    expect(await fillSpaceReserve()).toBe(true);
    expect(await save()).toBe('saved');
    // The save before has used up the reserve, so `giveUp` finds nothing and the first failure
    // comes back itself.
    await expect(save()).rejects.toBe(full);
  }
});

test('a page doesn’t hold what it has saved', async () => {
  setFlagsFromString('--expose-gc');
  // The flag only reaches contexts made after it.
  const collectGarbage = runInNewContext('gc');
  const saved = [
    new WeakRef(await withSpaceReserve(async () => ({}))),
    new WeakRef(await withSpaceReserve(async () => ({}))),
  ];
  // A new `WeakRef` holds its target until the current job ends, so one collection may come too
  // early.
  await vi.waitFor(() => {
    collectGarbage();
    expect(saved.some((result) => result.deref())).toBe(false);
  });
});

test('other failures leave the reserve alone, and a device may have no room for it', async () => {
  await fillSpaceReserve();
  await expect(withSpaceReserve(() => Promise.reject(new Error('Closed')))).rejects.toThrow('Closed');
  expect(await withSpaceReserve(vi.fn().mockRejectedValueOnce(full).mockResolvedValue('saved'))).toBe('saved');
  const put = vi.spyOn(IDBObjectStore.prototype, 'put').mockImplementation(() => {
    throw full;
  });
  expect(await fillSpaceReserve()).toBe(false);
  put.mockRestore();
});

test('where there is no room for a reserve, work is saved that meets the filling of it', async () => {
  const put = vi.spyOn(IDBObjectStore.prototype, 'put').mockImplementation(() => {
    throw full;
  });
  const done: string[] = [];
  const fill = () => fillSpaceReserve().then(() => done.push('no reserve'));
  // Each edit has it filled, which begins once that is saved.
  const pause = () => new Promise((resolve) => setTimeout(resolve, 20));
  // The first pause lets `saving` take in this save before `fill` waits for it. During the second,
  // a filling that didn't wait would get ahead in `done`.
  await withSpaceReserve(async () => {
    await pause();
    fill();
    await pause();
    done.push('saved');
  });
  await vi.waitFor(() => expect(done).toEqual(['saved', 'no reserve']));
  const filling = fill();
  // One microtask takes `fillSpaceReserve` past `await saving`, so `filling` is set and `giveUp`
  // answers true though the store is empty.
  await Promise.resolve();
  expect(await withSpaceReserve(vi.fn().mockRejectedValueOnce(full).mockResolvedValue('saved'))).toBe('saved');
  await filling;
  put.mockRestore();
});
