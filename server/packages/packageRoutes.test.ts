/*
 * Exercises the package routes from outside, through requests of a signed-in author and of guests.
 * Each test opens its own test server through `openAuthor`, so publications of one don't show up
 * in the lists of another. The tests follow a package from publishing through listing, reading,
 * saving and withdrawal, and check the age policy, paging, and which input is refused.
 */
import { createHash } from 'node:crypto';
import { expect, test } from 'vitest';
import { openTestServer } from '../testing/openTestServer';
import { samplePack, samplePlugin } from '../testing/samplePackages';

const plugin = samplePlugin;

/**
 * Anna accepts the community terms here, so that the tests can publish straight away. The server's
 * own helpers are returned beside her, for tests that also need a guest's browser.
 */
async function openAuthor(options?: Parameters<typeof openTestServer>[0]) {
  const server = await openTestServer(options);
  const anna = await server.signIn('Анна');
  await anna.ask('POST /api/community/terms', { version: '2026-10-12' });
  return { ...server, anna };
}

// Covers one plugin's whole life in order: published, updated, listed, read, saved, withdrawn,
// published again. The steps build on each other, so moving one changes what later ones should
// see.
test('a plugin is listed with the digest that devices work out themselves', async () => {
  const { anna, openBrowser } = await openAuthor();
  const publish = (change: object) => anna.ask('POST /api/packages', { kind: 'extension', package: plugin, ...change });
  expect((await publish({ creators: ['anna_cats'] })).status).toBe(200);
  // The creators stay when the author doesn't name them anew.
  expect((await publish({ package: { ...plugin, version: '2' } })).status).toBe(200);

  // The digest is of this exact text, so the order of the keys counts: kind, package, creators.
  // Another order would give another hash for the same values.
  const text = JSON.stringify({ kind: 'extension', package: { ...plugin, version: '2' }, creators: ['anna_cats'] });
  // No reviewer has spoken here, and the second version has a different digest from the first, so
  // the policy is the starting one: 18 and not classified.
  const agePolicy = { minimumAge: 18, classified: false, sha256: createHash('sha256').update(text).digest('hex') };
  const publication = {
    id: expect.stringMatching(/^[\da-f-]{36}$/),
    kind: 'extension',
    status: 'approved',
    correction: null,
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
  // The id is random, so it is taken from the list. It is used to the end of the test, also after
  // the withdrawal.
  const [{ id }] = body.packages;
  // Age 18 meets the minimum of 18, as only lower ages are refused. The 16 below is lower, hence
  // the 403.
  expect((await guest.ask(`GET /api/packages/${id}?age=18`)).body).toEqual({
    publication,
    package: { ...plugin, version: '2' },
    agePolicy,
  });
  expect((await guest.ask(`GET /api/packages/${id}?age=16`)).status).toBe(403);
  // This route spreads the policy's fields beside `publication`, whereas the route above gives
  // them under `agePolicy`.
  expect((await guest.ask(`GET /api/plugins/${id}`)).body).toEqual({ plugin: { ...agePolicy, publication } });
  expect((await anna.ask(`POST /api/packages/${id}/save`, {})).body).toEqual({ saved: true, saves: 1 });
  expect((await anna.ask(`DELETE /api/packages/${id}`)).status).toBe(204);
  // The withdrawn plugin is gone for guests as well, and the same address answers again once the
  // plugin is back.
  expect((await guest.ask(`GET /api/plugins/${id}`)).status).toBe(404);

  // Published anew, it is the same to those who have it.
  await publish({});
  expect((await guest.ask(`GET /api/plugins/${id}`)).status).toBe(200);
});

test('the age policy of a plugin that waits for review is for its author alone, who asks for an own one', async () => {
  const { anna, openBrowser } = await openAuthor({ needsReview: true });
  await anna.ask('POST /api/packages', { kind: 'extension', package: plugin });
  // A guest couldn't learn the id from a list while the plugin waits, so the author takes it from
  // her own view.
  const [{ id }] = (await anna.ask('GET /api/packages?kind=extension&view=mine')).body.packages;
  const status = async ({ ask }: typeof anna, query: string) => (await ask(`GET /api/plugins/${id}${query}`)).status;
  // Without `owned` the route first looks the plugin up as a guest would, which fails even for the
  // author. With `owned=1` that lookup is skipped and her own rights count.
  expect([await status(anna, ''), await status(anna, '?owned=1')]).toEqual([404, 200]);
  // Asking with `owned=1` skips only the guest lookup. The lookup for the actual viewer still
  // runs, and a stranger fails it.
  expect(await status(openBrowser(), '?owned=1')).toBe(404);
});

test('a pack is stored as devices read it, without what else came along', async () => {
  const { anna } = await openAuthor();
  // The shape as it should come back. It is sent with an extra `duration`, and `toEqual` would
  // fail if that field had been stored.
  const shape = { id: 'star', name: 'Звезда', shapeId: 'star' };
  await anna.ask('POST /api/packages', {
    kind: 'addon',
    package: { ...samplePack, shapes: [{ ...shape, duration: 5 }] },
  });
  const [{ id }] = (await anna.ask('GET /api/packages?kind=addon')).body.packages;
  expect((await anna.ask(`GET /api/packages/${id}`)).body.package).toEqual({ ...samplePack, shapes: [shape] });
});

test('packages come 24 at a time', async () => {
  const { anna } = await openAuthor();
  // One more than a page holds. Each pack needs its own id, because the same author publishing the
  // same id again updates the earlier publication and adds none.
  for (let number = 0; number < 25; number++) {
    const pack = { ...samplePack, metadata: { ...samplePack.metadata, id: `pack-${number}` } };
    expect((await anna.ask('POST /api/packages', { kind: 'addon', package: pack })).status).toBe(200);
  }
  const page = async (offset: number) => (await anna.ask(`GET /api/packages?kind=addon&offset=${offset}`)).body;
  // At offset 0 there are 25 left, so 24 come and more remain. At offset 24 a single one is left
  // and nothing follows it.
  expect([(await page(0)).packages.length, (await page(0)).hasMore]).toEqual([24, true]);
  expect([(await page(24)).packages.length, (await page(24)).hasMore]).toEqual([1, false]);
});

const blank = { ...plugin, name: ' ' };
const unknownLayer = { id: 'a', name: 'A', layer: { kind: 'script' } };
// Each row holds a title, the body to send, and a part of the expected reason. The nine letters
// spread in the last row make nine creators, one above the limit of 8.
test.each([
  ['a plugin without a name', { kind: 'extension', package: blank }, 'Некорректные сведения о плагине.'],
  ['a plugin handed in as a pack', { kind: 'addon', package: plugin }, 'Некорректный пакет .vuxplugin.json.'],
  ['a pack with a layer of no kind', { kind: 'addon', package: { ...samplePack, shapes: [unknownLayer] } }, ''],
  ['more than 8 creators', { kind: 'extension', package: plugin, creators: [...'abcdefghi'] }, ''],
])('%s is refused', async (_, body, reason) => {
  const { anna } = await openAuthor();
  const { status, body: answer } = await anna.ask('POST /api/packages', body);
  expect(status).toBe(400);
  expect(answer.error).toContain(reason);
});
