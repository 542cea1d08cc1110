/*
 * Runs connectDatabase together with inTransaction in a browser, where one page is put aside while
 * another goes on writing. Each call of openPage makes a separate connection to the same database,
 * so two of them act as two pages. Pagehide and pageshow are dispatched by hand.
 */
import type { DBSchema } from 'idb';
import { expect, test, vi } from 'vitest';
import { connectDatabase } from './connectDatabase';
import { inTransaction } from './inTransaction';

interface NoteSchema extends DBSchema {
  notes: { key: string; value: string };
}

const stores: ['notes'] = ['notes'];

const openPage = () =>
  connectDatabase<NoteSchema>('test-left-page', 1, (database) => void database.createObjectStore('notes'));

test('whose browser has no databases reads what to allow', async () => {
  vi.stubGlobal('indexedDB', undefined);
  const saving = inTransaction(openPage(), stores, 'readwrite', { failed: 'Not saved.' }, async () => {});
  await expect(saving).rejects.toThrow('Браузер не разрешает этому сайту хранить данные.');
});

test('where browsers put a page aside in the midst of a save, others needn’t wait for it, and it is saved once the user comes back', async () => {
  // connectDatabase decides as it is called whether to listen for pagehide, so the mock need last
  // no longer than that call.
  const vendor = vi.spyOn(navigator, 'vendor', 'get').mockReturnValue('Apple Computer, Inc.');
  const page = openPage();
  vendor.mockRestore();
  const other = await openPage()();
  let isAside = true;
  const begun = vi.fn();
  const saving = inTransaction(page, stores, 'readwrite', { failed: 'Not saved.' }, async ({ store }) => {
    begun();
    // Request after request keeps the transaction from committing by itself.
    while (isAside) await store.get('star');
    await store.put('mine', 'star');
  });
  await expect.poll(() => begun.mock.calls).toHaveLength(1);
  dispatchEvent(new Event('pagehide'));
  // Readwrite transactions on one store exclude each other, so this put waits until leavePage has
  // aborted the first.
  const writing = other.put('notes', 'theirs', 'star').then(() => 'written');
  await expect.poll(() => Promise.race([writing, 'waits'])).toBe('written');
  isAside = false;
  dispatchEvent(new Event('pageshow'));
  await saving;
  expect(await other.get('notes', 'star')).toBe('mine');
});
