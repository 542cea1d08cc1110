import { expect, test } from 'vitest';
import { cdp } from 'vitest/browser';
import { createProject } from '#animation/document';
import { createChance } from '#platform/testing';
import { listLocalProjectDocuments, saveLocalProject } from './localProjects';

const { origin } = location;
const star = createProject('Звезда');

test('a save on a full device says so and keeps what was', async () => {
  // An open storage remembers for a while how much room it had.
  await cdp().send('Storage.clearDataForOrigin', { origin, storageTypes: 'indexeddb' });
  await cdp().send('Storage.overrideQuotaForOrigin', { origin, quotaSize: 500_000 });
  await saveLocalProject(star);
  const chance = createChance(1);
  const title = Array.from({ length: 100_000 }, () => chance.number(0, 1)).join();
  await expect(saveLocalProject({ ...star, title })).rejects.toThrow('На устройстве закончилось место.');
  await cdp().send('Storage.overrideQuotaForOrigin', { origin });
  expect(await listLocalProjectDocuments()).toEqual([star]);
});

test('projects are kept again after the browser cleared its storage', async () => {
  await saveLocalProject(star);
  await cdp().send('Storage.clearDataForOrigin', { origin, storageTypes: 'indexeddb' });
  await expect.poll(listLocalProjectDocuments).toEqual([]);
  await saveLocalProject(star);
  expect(await listLocalProjectDocuments()).toEqual([star]);
});
