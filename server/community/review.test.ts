import { expect, test } from 'vitest';
import { openDatabase } from '../database/openDatabase';
import { openTestServer } from '../testing/openTestServer';
import { review } from './review';

const pack = {
  schemaVersion: 1,
  metadata: { id: 'cats', name: 'Коты', description: 'Хвосты и уши', author: 'Анна', version: '1.0.0' },
};

test('what waits for review is seen by its author alone, until somebody approves it', async () => {
  const { signIn, dataFolder } = await openTestServer({ needsReview: true });
  const [anna, boris] = [await signIn('Анна'), await signIn('Борис')];
  await anna.ask('POST /api/community/terms', { version: '2026-10-12' });
  await anna.ask('POST /api/packages', { kind: 'addon', package: pack });
  const list = async ({ ask }: typeof anna, view: string) =>
    (await ask(`GET /api/packages?kind=addon&view=${view}&search=&offset=0`)).body.packages;
  const [{ id }] = await list(anna, 'mine');
  expect(await list(anna, 'all')).toEqual([]);
  expect(await list(boris, 'all')).toEqual([]);
  expect((await boris.ask(`GET /api/packages/${id}`)).status).toBe(404);
  expect((await anna.ask('GET /api/creator/analytics')).body.items).toMatchObject([
    { kind: 'addon', status: 'pending' },
  ]);

  const database = openDatabase(dataFolder);
  expect(review(database, ['review'])).toContain(`${id}  addon, pending  Коты`);
  expect(review(database, ['approve', id])).toBe('The publication is approved.');
  expect(await list(boris, 'all')).toMatchObject([{ id }]);

  expect((await boris.ask('POST /api/content-reports', { kind: 'addon', id, reason: 'spam' })).status).toBe(204);
  expect(review(database, ['review'])).toContain('reported: spam');
  review(database, ['reject', id]);
  expect(await list(boris, 'all')).toEqual([]);
  database.close();
});
