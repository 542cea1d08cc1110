/*
 * Two stores share a place as two windows would, over an IndexedDB in memory.
 */
import 'fake-indexeddb/auto';
import { expect, test, vi } from 'vitest';
import { createUnsavedStore } from './createUnsavedStore';

test('what another window leaves is handed over once, also to a page whose first try failed', async () => {
  const [here, there] = [1, 2].map(() => createUnsavedStore<{ key: string }>(['test-unsaved', 'projects'], [], String));
  const save = vi.fn(async () => {});
  vi.spyOn(indexedDB, 'open').mockImplementationOnce(() => {
    throw new Error('The browser has lost its database.');
  });
  await expect(here.saveAll(save)).rejects.toThrow('lost');
  await here.saveAll(save);
  await there.leave({ key: 'star' });
  await vi.waitFor(() => expect(save).toHaveBeenCalled());
  // A handover starts 300 ms after the message. Both saveAll calls listened, but on one channel,
  // where the second handler replaced the first.
  await new Promise((resolve) => setTimeout(resolve, 100));
  expect(save).toHaveBeenCalledTimes(1);
});
