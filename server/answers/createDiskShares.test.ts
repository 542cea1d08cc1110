/*
 * Fills a disk that is said to be small through the server's routes and its socket, and checks who
 * is refused with 507 and who can still save. POST /test/disk sets the free space, of which
 * createDiskShares lets a party take a tenth in a day, or 1 MB if that is more. Contents of some
 * 100 KB reach such a limit within a dozen steps or so. The last test leaves the server out and
 * gives createDiskShares a clock and a free space of its own.
 */
import { createHash, randomBytes } from 'node:crypto';
import { expect, onTestFinished, test } from 'vitest';
import { createLayer } from '#animation/document';
import { sharedStar, withLayer } from '#collaboration/document/testing';
import { openTestRoom, operation } from '../collaboration/testing/openTestRoom';
import { termsVersion } from '../community/publishing';
import { usedSpace } from '../database/freeSpace';
import { openDatabase } from '../database/openDatabase';
import type { TestBrowser } from '../testing/openTestServer';
import { createDiskShares } from './createDiskShares';

const star = sharedStar();

/** A project that can't be compressed to less than 100 KB. */
function dense(id = star.id) {
  // Hex writes each random byte as two letters, so the text has 200,000 letters but can't shrink
  // below the 100,000 bytes behind them.
  const text = { tag: 'desc', attrs: {}, children: [randomBytes(100_000).toString('hex')] };
  const svg = { width: 9, height: 9, root: { tag: 'svg', attrs: {}, children: [text] } };
  return { ...star, id, layers: [...star.layers, createLayer('rectangle', star, { id: 'dense', svg })] };
}

const megabyte = 1024 * 1024;
const date = '2026-01-01T10:00:00.000Z';

type Way = (ask: TestBrowser['ask'], path: string, k: number) => Promise<{ status: number }>;

test.each<[string, Way]>([
  ['projects', (ask, _, k) => ask(`PUT /api/projects/p${k}`, { project: dense(`p${k}`) })],
  [
    'designs',
    (ask, _, k) => {
      const base64 = Buffer.concat([Buffer.from('fig-kiwi'), randomBytes(100_000)]).toString('base64');
      const design = { id: `d${k}`, title: 'Лого', createdAt: date, updatedAt: date, base64 };
      return ask(`PUT /api/designs/d${k}`, { design });
    },
  ],
  [
    'publications',
    (ask, _, k) => ask('POST /api/community', { projectId: `old${k}`, title: 'Работа', description: '' }),
  ],
  ['shared projects', (ask) => ask('POST /api/collaboration/projects', { project: dense() })],
  ['checkpoints', (ask, path) => ask(`POST ${path}/checkpoints`, { name: 'Версия' })],
  ['variants', (ask, path) => ask(`POST ${path}/variants`, { name: 'Вариант', scope: { layerId: 'dense' } })],
  [
    'pictures',
    async (ask, path) => {
      const bytes = randomBytes(100_000);
      const sha256 = createHash('sha256').update(bytes).digest('hex');
      await ask(`POST ${path}/media/uploads`, { sha256, mime: 'image/png', size: bytes.length });
      const part = await ask(`PUT ${path}/media/uploads/${sha256}`, { offset: 0, data: bytes.toString('base64') });
      // A part that was refused is returned as it is, or the status of the last step would hide
      // its 507.
      return part.status === 200 ? ask(`POST ${path}/media/uploads/${sha256}/complete`, {}) : part;
    },
  ],
])('nobody fills a small disk with %s, and others still save their work', async (_, fill) => {
  const { anna, boris, path, dataFolder } = await openTestRoom(dense());
  // An address of his own keeps what Boris takes apart from Anna's count. A later test leaves it
  // out, and there his variants use up her room as well.
  boris.address = '198.51.100.1';
  await boris.ask('POST /api/community/terms', { version: termsVersion });
  // The publications need a project each. The loop below makes at most 12 attempts, so old0 to
  // old11 suffice.
  for (let k = 0; k < 12; k++) await boris.ask(`PUT /api/projects/old${k}`, { project: dense(`old${k}`) });
  const database = openDatabase(dataFolder);
  onTestFinished(() => void database.close());
  // A tenth of this is 2 MB, the bound that the used space is held against below.
  await boris.ask('POST /test/disk', { free: 20 * megabyte });
  const before = usedSpace(database);
  const statuses: number[] = [];
  while (statuses.at(-1) !== 507 && statuses.length < 12)
    statuses.push((await fill(boris.ask, path, statuses.length)).status);
  expect(statuses.at(-1)).toBe(507);
  // A second status means that the first attempt wasn't refused, so the limit came from what had
  // been stored before.
  expect(statuses.length).toBeGreaterThan(1);
  expect(usedSpace(database) - before).toBeLessThan(2 * megabyte);
  expect((await anna.ask('PUT /api/projects/first', { project: dense('first') })).status).toBe(200);
});

type Round = (
  who: Record<'anna' | 'boris', TestBrowser['ask']>,
  path: string,
  k: number,
) => Promise<{ status: number }>;

/** Keeps something of the shared project and has `remover` delete it again. */
const keepAndDelete =
  (things: 'variants' | 'checkpoints', remover: 'anna' | 'boris'): Round =>
  async ({ boris, ...others }, path) => {
    const kept = await boris(`POST ${path}/${things}`, { name: 'Слой', scope: { layerId: 'dense' } });
    const [{ id }] = (await boris(`GET ${path}/${things}`)).body[things];
    // Where Anna deletes what Boris stored, the room must come back to his count, or his next
    // rounds would be refused.
    await { boris, ...others }[remover](`DELETE ${path}/${things}/${id}`);
    return kept;
  };

test.each<[string, Round]>([
  [
    'projects',
    async ({ boris }, _, k) => {
      const saved = await boris(`PUT /api/projects/p${k}`, { project: dense(`p${k}`) });
      await boris(`DELETE /api/projects/p${k}?version=1`);
      return saved;
    },
  ],
  ['variants', keepAndDelete('variants', 'boris')],
  ['checkpoints', keepAndDelete('checkpoints', 'anna')],
  [
    'shared projects',
    async ({ boris }) => {
      const shared = await boris('POST /api/collaboration/projects', { project: dense() });
      // A refused share may bring no room. The round still goes on to its end, so that the check
      // sees the refusal's status.
      const path = `/api/collaboration/projects/${shared.body.room?.id}`;
      await boris(`POST ${path}/archive`, {});
      await boris(`DELETE ${path}/archive`);
      return shared;
    },
  ],
  [
    'pictures that never came whole',
    async ({ boris }, path) => {
      const bytes = randomBytes(100_000);
      const sha256 = createHash('sha256').update(bytes).digest('hex');
      await boris(`POST ${path}/media/uploads`, { sha256, mime: 'image/png', size: bytes.length });
      // The hash was taken before these nine bytes are overwritten, so the picture has its full
      // length but doesn't match its sha256.
      const data = bytes.fill(0, 0, 9).toString('base64');
      const part = await boris(`PUT ${path}/media/uploads/${sha256}`, { offset: 0, data });
      await boris(`POST ${path}/media/uploads/${sha256}/complete`, {});
      return part;
    },
  ],
])('deleted %s make room for as many others', async (_, round) => {
  const { anna, boris, path } = await openTestRoom(dense());
  boris.address = '198.51.100.1';
  await boris.ask('POST /test/disk', { free: 10 * megabyte });
  // Ten megabytes allow 1 MB a day. If nothing were given back, 100 KB a round would be refused by
  // the eleventh of these 25.
  for (let k = 0; k < 25; k++)
    expect((await round({ anna: anna.ask, boris: boris.ask }, path, k)).status).toBeLessThan(300);
});

test('what is refused gives no room back, and whoever took little can save whatever others of their address took', async () => {
  const { anna, boris, path } = await openTestRoom(dense());
  await boris.ask('POST /test/disk', { free: 20 * megabyte });
  const keep = () => boris.ask(`POST ${path}/variants`, { name: 'Слой', scope: { layerId: 'dense' } });
  // Boris and Anna keep the same address here, so this uses up the room of both.
  while ((await keep()).status !== 507);
  const [{ id }] = (await boris.ask(`GET ${path}/variants`)).body.variants;
  const { savedLayer } = (await boris.ask(`GET ${path}/variants/${id}`)).body;
  // Version 7 doesn't exist, so each of these large updates fails with 409. Had they given back
  // bytes that they never took, the next variant would find room.
  for (let k = 0; k < 5; k++)
    expect((await boris.ask(`PUT ${path}/variants/${id}`, { savedLayer, expectedVersion: 7 })).status).toBe(409);
  expect((await keep()).status).toBe(507);
  const saveLarge = async (id: string) => (await anna.ask(`PUT /api/projects/${id}`, { project: dense(id) })).status;
  expect([await saveLarge('a'), await saveLarge('b'), await saveLarge('c')]).toContain(507);
  // Without the dense layer the project is small. Whoever has taken little may go on up to a
  // ten-thousandth of the free space, here 2097 bytes, even when the party's tenth is used up.
  expect((await anna.ask('PUT /api/projects/first', { project: { ...star, id: 'first' } })).status).toBe(200);
});

test('whoever is removed gets their copy, also where the owner can store nothing more that day', async () => {
  const { anna, boris, room, path } = await openTestRoom(dense());
  const keep = async ({ ask }: TestBrowser) => (await ask(`POST ${path}/checkpoints`, { name: 'Версия' })).status;
  expect(await keep(boris)).toBe(204);
  await anna.ask('POST /test/disk', { free: megabyte });
  // The tenth of 1 MB is less than leastShare, so Anna gets a full megabyte before her first 507.
  for (let status = 0; status !== 507; ) status = await keep(anna);
  expect((await anna.ask(`DELETE ${path}/members/${boris.userId}`)).status).toBe(204);
  const copies = (await boris.ask('GET /api/projects')).body.projects;
  expect(copies.map(({ id }: { id: string }) => id)).toContain(room.id);
});

test('a shared project’s history can’t fill the disk either, and what isn’t stored is told to the one who did it', async () => {
  const { boris, connect } = await openTestRoom(dense());
  await boris.ask('POST /test/disk', { free: megabyte });
  const socket = await connect(boris);
  const { room } = await socket.next('ready');
  let { project } = room;
  // Asked for before the first operation goes out, since the refusal may come while later ones are
  // still being sent.
  const refused = socket.next('error');
  for (let k = 0; k < 20; k++) {
    const { svg } = dense().layers[star.layers.length];
    const next = withLayer(project, 'dense', svg ? { svg } : {});
    socket.send({ type: 'operation', operation: operation(`step${k}`, project, next) });
    // The next step builds on this one without waiting for an answer. Twenty steps bring 2 MB or
    // more of new drawings, twice what may be stored.
    project = next;
  }
  expect(await refused).toMatchObject({ status: 507, operationId: expect.stringMatching('step') });
});

test('whoever keeps much already, and works on it every day, is never refused', () => {
  let now = 0;
  let free = 1000 * megabyte;
  const disk = createDiskShares(
    () => free,
    () => now,
  );
  const anna = { party: 'anna', account: 'anna' };
  for (let day = 0; day < 50; day++, now += 24 * 60 * 60 * 1000) {
    // The first −29 of a day finds nothing to take off, then the count goes 30, 1, 31, 2 and so on
    // up to 49 MB. That stays below the tenth even on the last day, when 755 MB are free. It only
    // works because counts expire after a day.
    for (let save = 0; save < 40; save++) disk.take(anna, (save % 2 ? 30 : -29) * megabyte);
    free -= 5 * megabyte;
  }
  // By now 750 MB are free, so 76 MB are more than the tenth, even at the start of a new day.
  expect(() => disk.take(anna, 76 * megabyte)).toThrow('Повторите завтра');
  // With nothing free, leastShare still lets a small save through.
  free = 0;
  disk.take(anna, 1000);
});
