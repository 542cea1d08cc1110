/*
 * Fills a real browser's small storage quota and checks whose projects go when one account needs
 * room for new work. The quota is set through the browser's devtools protocol, and the handler
 * given to offerRoom connects the store's need for room with letOthersGiveWay.
 */
import { expect, onTestFinished, test } from 'vitest';
import { cdp } from 'vitest/browser';
import { type AnimationProject, createProject } from '#animation/document';
import { offerRoom } from '#platform';
import { createChance } from '#platform/testing';
import { letOthersGiveWay } from './letOthersGiveWay';
import { listLocalProjectDocuments, saveLocalProject, storeRemoteProject } from './localProjects';

const { origin } = location;
const chance = createChance(1);

/** About half a megabyte that no browser can pack, or several times as much. */
function largeProject(title: string, times = 1): AnimationProject {
  const description = Array.from({ length: times * 30_000 }, () => chance.number(0, 1)).join();
  return { ...createProject(title), id: title, title: `${title} ${description}` };
}

test('on a full device new work gets the room of what others have in the cloud, and of nothing else', async () => {
  // What earlier tests stored would otherwise count against the quota.
  await cdp().send('Storage.clearDataForOrigin', { origin, storageTypes: 'indexeddb' });
  const setQuota = (quotaSize: number) => cdp().send('Storage.overrideQuotaForOrigin', { origin, quotaSize });
  await setQuota(5_000_000);
  // Both the quota and the handler outlive the test, so the quota's override is lifted and a
  // handler that finds no room takes over.
  onTestFinished(async () => {
    await cdp().send('Storage.overrideQuotaForOrigin', { origin });
    offerRoom(async () => false);
  });
  offerRoom(async (scope) => {
    // Stands in for the server: it has every project it is asked about, except those of the
    // account "lost", for which it names none.
    const hasRoom = await letOthersGiveWay(scope, async (other, states) =>
      other === 'account:studio:lost' ? [] : Object.keys(states),
    );
    // In private windows, in which tests run, some versions of Chromium keep the room of what was deleted.
    if (hasRoom) await setQuota(10_000_000);
    return hasRoom;
  });
  const inCloud = (title: string, scope: string) =>
    storeRemoteProject({ id: title, project: largeProject(title), version: 1, checksum: title }, scope);
  await inCloud('own', 'account:studio:anna');
  await inCloud('kept', 'account:studio:lost');
  await saveLocalProject(largeProject('unsent'), 'account:studio:boris');
  await saveLocalProject(largeProject('guest’s'));
  // The loop has no end of its own; the full device ends it.
  await expect(async () => {
    for (let k = 0; ; k++) await inCloud(`in cloud ${k}`, 'account:studio:boris');
  }).rejects.toThrow('На устройстве закончилось место.');

  // The browser tidies up at times, and has room for one more then.
  await saveLocalProject(largeProject('new', 3), 'account:studio:anna');
  const kept = async (scope?: string) => (await listLocalProjectDocuments(scope)).map(({ id }) => id).sort();
  expect(await kept('account:studio:anna')).toEqual(['new', 'own']);
  // Those in step with the cloud made room, while "unsent" is dirty and was passed over.
  expect(await kept('account:studio:boris')).toEqual(['unsent']);
  expect(await kept('account:studio:lost')).toEqual(['kept']);
  expect(await kept()).toEqual(['guest’s']);
});
