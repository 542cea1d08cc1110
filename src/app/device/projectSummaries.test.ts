/*
 * Runs the summary cache against an in-memory IndexedDB: one scope is listed repeatedly while this
 * module instance and a freshly imported one write to it.
 */
import 'fake-indexeddb/auto';
import { expect, test, vi } from 'vitest';
import { createProject } from '#animation/document';
import { deleteLocalProject, saveLocalProject } from './localProjects';
import { listProjectSummaries } from './projectSummaries';

test('a list reads only the records that changed since the last one, whichever window changed them', async () => {
  const scope = crypto.randomUUID();
  const [star, cat, whale] = ['Звезда', 'Кот', 'Кит'].map((title) => createProject(title));
  for (const project of [star, cat, whale]) await saveLocalProject(project, scope);
  const titles = async () => (await listProjectSummaries(scope)).map(({ title }) => title).sort();
  await titles();

  // Listing the keys goes through `getAllKeys`, which this spy doesn't count.
  const read = vi.spyOn(IDBObjectStore.prototype, 'get');
  expect(await titles()).toEqual(['Звезда', 'Кит', 'Кот']);
  expect(read).not.toHaveBeenCalled();

  // The fresh import has module state of its own, so the summary of `star` cached here stays stale
  // until `watchStoredChanges` reports the write.
  vi.resetModules();
  const otherWindow = await import('./localProjects');
  await otherWindow.saveLocalProject({ ...star, title: 'Солнце' }, scope);
  await otherWindow.deleteLocalProject(cat.id, scope);
  await vi.waitFor(async () => expect(await titles()).toEqual(['Кит', 'Солнце']));
  await saveLocalProject({ ...whale, title: 'Белый кит' }, scope);
  // No waiting here: a window's own save must show in its very next list.
  expect(await titles()).toEqual(['Белый кит', 'Солнце']);
  await deleteLocalProject(whale.id, scope);
  expect(await titles()).toEqual(['Солнце']);
});
