/*
 * Plays a full disk without filling one: the answer fails with SQLite's code for as long as the
 * reserve file lies in the folder. The order of the three attempts matters, since each finds the
 * reserve as the one before left it.
 */
import { existsSync } from 'node:fs';
import { mkdtemp, rm } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { expect, onTestFinished, test } from 'vitest';
import { forEveryone } from '../answers/Route';
import { deletableWhenFull } from './deletableWhenFull';
import { openDatabase } from './openDatabase';
import { createSpaceReserve } from './spaceReserve';

test('on a full disk a deletion gets the space that was kept for it, and nothing else does', async () => {
  const folder = await mkdtemp(join(tmpdir(), 'frestovane-'));
  const database = openDatabase(folder);
  onTestFinished(async () => {
    database.close();
    await rm(folder, { recursive: true });
  });
  const answer = () => {
    if (existsSync(join(folder, 'reserve'))) throw Object.assign(new Error('full'), { code: 'SQLITE_FULL' });
    return 'done';
  };
  const routes = [forEveryone('PUT /api/things', {}, answer), forEveryone('DELETE /api/things', {}, answer)];
  const [put, remove] = deletableWhenFull(routes, database, createSpaceReserve(folder));
  const request = {} as Parameters<typeof put.answer>[0];
  // `async` turns a plain throw of `answer` into a rejection, which `rejects` needs.
  const attempt = async (route: typeof put) => route.answer(request);
  await expect(attempt(put)).rejects.toThrow('full');
  await expect(attempt(remove)).resolves.toBe('done');
  // Fails again because the deletion filled the reserve anew after its second try.
  await expect(attempt(put)).rejects.toThrow('full');
});
