/*
 * Runs the project store in a real browser and sets the browser's own storage limits over the
 * DevTools protocol. The tests use the default guest scope of one origin and thus share records,
 * so the two about a full device empty IndexedDB before they set a quota. Each saves a small
 * project first and then one that can't fit, which shows that a failed write leaves the earlier
 * record whole.
 */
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

/** An open storage remembers for a while how much room it had, and may hold a reserve that would be given up. */
async function fillDevice(): Promise<void> {
  await cdp().send('Storage.clearDataForOrigin', { origin, storageTypes: 'indexeddb' });
  await cdp().send('Storage.overrideQuotaForOrigin', { origin, quotaSize: 500_000 });
}

test('a save on a full device says so and keeps what was', async () => {
  await fillDevice();
  await saveLocalProject(star);
  const chance = createChance(1);
  // Random numbers hardly compress, so the title stays big even if the record is packed. One
  // repeated letter could shrink until it fits into the quota of 500,000 bytes.
  const title = Array.from({ length: 100_000 }, () => chance.number(0, 1)).join();
  await expect(saveLocalProject({ ...star, title })).rejects.toThrow('На устройстве закончилось место.');
  // Without a quota size, the call gives the origin its usual quota back.
  await cdp().send('Storage.overrideQuotaForOrigin', { origin });
  expect(await listLocalProjectDocuments()).toEqual([star]);
});

test('the last edits of a page wait until a full device has room, and people hear of it', async () => {
  await fillDevice();
  await saveLocalProject(star);
  const heard = new Set<string>();
  const endListening = listen(window, { 'frestovane-edits-wait': ({ detail }) => heard.add(detail.title) });
  const chance = createChance(1);
  const title = Array.from({ length: 100_000 }, () => chance.number(0, 1)).join();
  const edited = { ...star, title };
  await keepUnsavedProject(edited, guestScope, [star]);
  // Whichever page comes next tells the others to look again.
  const lookAgain = () => keepUnsavedProject({ ...star, id: 'deleted' });
  // Each poll sends a new call, since the event may come only after a later one. Looking for this
  // very title passes over events about other projects.
  await expect.poll(() => lookAgain().then(() => heard.has(title)), { interval: 1000 }).toBe(true);
  expect(await listLocalProjectDocuments()).toEqual([star]);
  await cdp().send('Storage.overrideQuotaForOrigin', { origin });
  await expect.poll(() => lookAgain().then(listLocalProjectDocuments), { interval: 1000 }).toEqual([edited]);
  endListening();
});

test('projects are kept again after the browser cleared its storage', async () => {
  await saveLocalProject(star);
  await cdp().send('Storage.clearDataForOrigin', { origin, storageTypes: 'indexeddb' });
  // Polling bears with a list that fails or is out of date just after the clearing. The save that
  // follows gets one try and has to work at once.
  await expect.poll(listLocalProjectDocuments).toEqual([]);
  await saveLocalProject(star);
  expect(await listLocalProjectDocuments()).toEqual([star]);
});
