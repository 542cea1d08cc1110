import { createHash } from 'node:crypto';
import { expect, test } from 'vitest';
import { openTestServer } from '../testing/openTestServer';

const plugin = {
  format: 'frestovane-plugin',
  id: 'lines',
  name: 'Линии',
  description: 'Рисует линии',
  version: '1',
  code: '1',
};

async function openAuthor() {
  const server = await openTestServer();
  const anna = await server.signIn('Анна');
  await anna.ask('POST /api/community/terms', { version: '2026-10-12' });
  return { ...server, anna };
}

test('a plugin is listed with the digest that devices work out themselves', async () => {
  const { anna, openBrowser } = await openAuthor();
  const publish = (change: object) => anna.ask('POST /api/packages', { kind: 'extension', package: plugin, ...change });
  expect((await publish({ creators: ['anna_cats'] })).status).toBe(204);
  // The creators stay when the author doesn't name them anew.
  expect((await publish({ package: { ...plugin, version: '2' } })).status).toBe(204);

  const text = JSON.stringify({ kind: 'extension', package: { ...plugin, version: '2' }, creators: ['anna_cats'] });
  const agePolicy = { minimumAge: 18, classified: false, sha256: createHash('sha256').update(text).digest('hex') };
  const publication = {
    id: expect.stringMatching(/^[\da-f-]{36}$/),
    kind: 'extension',
    name: 'Линии',
    description: 'Рисует линии',
    version: '2',
    author: { id: anna.userId, displayName: 'Анна', username: 'Анна', avatarUrl: null },
    agePolicy,
    saved: false,
    saves: 0,
    creators: ['anna_cats'],
  };
  const guest = openBrowser();
  const { body } = await guest.ask('GET /api/packages?kind=extension&view=all&search=&offset=0');
  expect(body).toEqual({ packages: [publication], hasMore: false });
  const [{ id }] = body.packages;
  expect((await guest.ask(`GET /api/packages/${id}?age=18`)).body).toEqual({
    publication,
    package: { ...plugin, version: '2' },
    agePolicy,
  });
  expect((await guest.ask(`GET /api/packages/${id}?age=16`)).status).toBe(403);
  expect((await anna.ask(`POST /api/packages/${id}/save`, {})).body).toEqual({ saved: true, saves: 1 });
  expect((await anna.ask(`DELETE /api/packages/${id}`)).status).toBe(204);
});

test('packages come 24 at a time', async () => {
  const { anna } = await openAuthor();
  for (let number = 0; number < 25; number++) {
    const metadata = { ...plugin, id: `pack-${number}` };
    expect((await anna.ask('POST /api/packages', { kind: 'addon', package: { metadata } })).status).toBe(204);
  }
  const page = async (offset: number) => (await anna.ask(`GET /api/packages?kind=addon&offset=${offset}`)).body;
  expect([(await page(0)).packages.length, (await page(0)).hasMore]).toEqual([24, true]);
  expect([(await page(24)).packages.length, (await page(24)).hasMore]).toEqual([1, false]);
});

test.each([
  ['a plugin without a name', { kind: 'extension', package: { ...plugin, name: ' ' } }],
  ['a plugin handed in as a pack', { kind: 'addon', package: plugin }],
  ['more than 8 creators', { kind: 'extension', package: plugin, creators: [...'abcdefghi'] }],
])('%s is refused', async (_, body) => {
  const { anna } = await openAuthor();
  expect((await anna.ask('POST /api/packages', body)).status).toBe(400);
});
