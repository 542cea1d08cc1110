import { expect, test } from 'vitest';
import { cdp } from 'vitest/browser';
import { createProject } from '#animation/document';
import { listen } from '#platform';
import { createChance } from '#platform/testing';
import { guestScope } from './LocalProjectRecord';
import { listLocalProjectDocuments, saveLocalProject } from './localProjects';
import { keepUnsavedProject } from './unsavedProjects';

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

test('the last edits of a page wait until a full device has room, and people hear of it', async () => {
  await saveLocalProject(star);
  await cdp().send('Storage.overrideQuotaForOrigin', { origin, quotaSize: 500_000 });
  const waiting = new Promise<string>((resolve) => {
    listen(window, { 'frestovane-edits-wait': ({ detail }) => resolve(detail.title) });
  });
  const chance = createChance(1);
  const title = Array.from({ length: 100_000 }, () => chance.number(0, 1)).join();
  const edited = { ...star, title };
  await keepUnsavedProject(edited, guestScope, [star]);
  expect(await waiting).toBe(title);
  expect(await listLocalProjectDocuments()).toEqual([star]);
  await cdp().send('Storage.overrideQuotaForOrigin', { origin });
  // Whichever page comes next tells the others to look again.
  await keepUnsavedProject({ ...star, id: 'deleted' });
  await expect.poll(listLocalProjectDocuments).toEqual([edited]);
});

test('projects are kept again after the browser cleared its storage', async () => {
  await saveLocalProject(star);
  await cdp().send('Storage.clearDataForOrigin', { origin, storageTypes: 'indexeddb' });
  await expect.poll(listLocalProjectDocuments).toEqual([]);
  await saveLocalProject(star);
  expect(await listLocalProjectDocuments()).toEqual([star]);
});
