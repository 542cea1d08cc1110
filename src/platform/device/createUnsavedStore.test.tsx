/*
 * Follows what a leaving page puts down until a later page has saved it. A fresh store on the same
 * place acts as the next page, and localStorage is looked at directly where the moment of removal
 * matters.
 */
import { expect, test, vi } from 'vitest';
import { listen } from '../windowEvents';
import { createUnsavedStore } from './createUnsavedStore';

test('a page that ends waits for no database: what it leaves is there at once, unless it is too large', async () => {
  const openPage = () =>
    createUnsavedStore<{ key: string; text: string }>(['test-unsaved', 'projects'], [], ({ key }) => key);
  const opening = vi.spyOn(indexedDB, 'open');
  const page = openPage();
  // Nothing is awaited here, because leave stores the text before it first pauses.
  page.leave({ key: 'star', text: 'late' });
  expect(opening).not.toHaveBeenCalled();
  // This is more than localStorage takes, so it goes to the database and has to be awaited.
  await page.leave({ key: 'film', text: 'x'.repeat(6_000_000) });
  const found: string[] = [];
  const save = async ({ key, text }: { key: string; text: string }) => void found.push(`${key} ${text.length}`);
  await openPage().saveAll(save);
  expect(found.sort()).toEqual(['film 6000000', 'star 4']);
  await openPage().saveAll(save);
  expect(found).toHaveLength(2);
});

test('what a page leaves before people decide to stay is gone once it is saved, or left anew', async () => {
  const page = createUnsavedStore<{ key: string }>(['test-unsaved', 'projects'], [], String);
  const left = () => Object.keys(localStorage).filter((key) => key.startsWith('test-unsaved'));
  page.leave({ key: 'first' }, undefined, Promise.reject(new Error('The device is full.')));
  // This save never settles, so its text stays until the next leave removes it.
  page.leave({ key: 'second' }, undefined, new Promise(() => {}));
  // The failed save removed nothing; the second leave did, and forget drops the text before it
  // waits for the database.
  expect(left()).toEqual(['test-unsaved:second']);
  page.leave({ key: 'third' }, undefined, Promise.resolve());
  await expect.poll(left).toEqual([]);
});

test('whoever opens the studio on a full device hears what still waits there for room', async () => {
  const openPage = () => createUnsavedStore<{ key: string }>(['test-unsaved', 'projects'], [], ({ key }) => key);
  await openPage().leave({ key: 'Звезда' });
  const waiting: string[] = [];
  const endListening = listen(window, { 'frestovane-edits-wait': ({ detail }) => waiting.push(detail.title) });
  // A record is forgotten only after its save succeeds, so this failure keeps it for the next
  // page.
  const save = vi.fn().mockRejectedValue(new DOMException('', 'QuotaExceededError'));
  await openPage().saveAll(save);
  expect(waiting).toEqual(['Звезда']);
  save.mockResolvedValue(undefined);
  await openPage().saveAll(save);
  expect(save).toHaveBeenLastCalledWith({ key: 'Звезда' });
  // Nothing is left by now, so this save isn't called and adds no 'again'.
  await openPage().saveAll(async () => void waiting.push('again'));
  expect(waiting).toEqual(['Звезда']);
  endListening();
});
