/*
 * Checks the space report and the removal of an account together, on a real test room that Anna
 * owns and Boris shares. Each stored thing weighs about one megabyte, so the expected figures can
 * be counted by hand: five for Anna and one for Boris before the removal, two for Boris after it.
 */
import { randomBytes } from 'node:crypto';
import { expect, onTestFinished, test } from 'vitest';
import { createLayer } from '#animation/document';
import { sharedStar } from '#collaboration/document/testing';
import { openTestRoom } from '../collaboration/testing/openTestRoom';
import { usedSpace } from '../database/freeSpace';
import { openDatabase } from '../database/openDatabase';
import { listSpace } from './listSpace';
import { removeAccount } from './removeAccount';

const star = sharedStar();

/** A project that can't be compressed to less than a megabyte. */
function dense() {
  // Base64 carries six bits in each character, so the 1.33 million characters still hold a million
  // random bytes, which no compression gets below.
  const text = { tag: 'desc', attrs: {}, children: [randomBytes(1_000_000).toString('base64')] };
  const svg = { width: 9, height: 9, root: { tag: 'svg', attrs: {}, children: [text] } };
  return { ...star, layers: [...star.layers, createLayer('rectangle', star, { id: 'dense', svg })] };
}

test('the owner sees who takes the room and takes it back, and others keep what they had a part in', async () => {
  const { anna, boris, path, room, dataFolder } = await openTestRoom(dense());
  // A second connection to the same data, beside the one that answers the requests.
  const database = openDatabase(dataFolder);
  onTestFinished(() => void database.close());
  const base64 = Buffer.concat([Buffer.from('fig-kiwi'), randomBytes(1_000_000)]).toString('base64');
  const date = '2026-01-01T10:00:00.000Z';
  const design = { id: 'logo', title: 'Лого', createdAt: date, updatedAt: date, base64 };
  await anna.ask('PUT /api/designs/logo', { design });
  await anna.ask(`PUT /api/projects/${star.id}`, { project: dense() });
  await anna.ask(`POST ${path}/checkpoints`, { name: 'Раз' });
  await anna.ask(`POST ${path}/variants`, { name: 'Два', scope: { layerId: 'dense' } });
  await boris.ask('PUT /api/projects/own', { project: { ...dense(), id: 'own' } });

  const [summary, first, second] = listSpace(database).split('\n\n');
  expect(summary).toMatch(/^The data take 6\.\d MB, and there is room for \d+\.\d MB more\.$/);
  // The room's project, its checkpoint and its variant make the three shared megabytes; Anna's own
  // project and design bring the total to five.
  expect(first).toMatch(/^5\.\d MB {2}Анна, @Анна\n {2}shared projects 3\.\d MB, /);
  expect(second).toMatch(/^1\.\d MB {2}Борис, @Борис\n {2}projects 1\.\d MB$/);

  await expect(removeAccount(database, '@Никто')).rejects.toThrow('Nobody has the name @Никто');
  await expect(removeAccount(database)).rejects.toThrow('Say whose account');
  expect(await removeAccount(database, '@Анна')).toMatch(/room for [34]\.\d MB/);
  // Boris's own project and his copy of the shared one remain, about two megabytes.
  expect(usedSpace(database)).toBeLessThan(3_000_000);
  expect((await anna.ask('GET /api/projects')).status).toBe(401);
  const ids = (await boris.ask('GET /api/projects')).body.projects.map(({ id }: { id: string }) => id);
  // The copy keeps the room's id. Both lists are sorted because their order doesn't matter here.
  expect(ids.sort()).toEqual([room.id, 'own'].sort());
});
