import { expect, test, vi } from 'vitest';
import { createUnsavedStore } from './createUnsavedStore';

test('a page that ends waits for no database: what it leaves is there at once, unless it is too large', async () => {
  const openPage = () => createUnsavedStore<{ key: string; text: string }>(['test-unsaved', 'projects']);
  const opening = vi.spyOn(indexedDB, 'open');
  const page = openPage();
  page.leave({ key: 'star', text: 'late' });
  expect(opening).not.toHaveBeenCalled();
  await page.leave({ key: 'film', text: 'x'.repeat(6_000_000) });
  const found: string[] = [];
  const save = async ({ key, text }: { key: string; text: string }) => void found.push(`${key} ${text.length}`);
  await openPage().saveAll(save);
  expect(found.sort()).toEqual(['film 6000000', 'star 4']);
  await openPage().saveAll(save);
  expect(found).toHaveLength(2);
});
