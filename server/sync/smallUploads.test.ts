/*
 * Measures how many bytes the client sends when it uploads a project or design again, and checks
 * that the server still stores the whole work. Sizes are told from `sentBytes` before and after an
 * upload, and the stored work is read back through a signed-in test browser. Both kinds of work go
 * through the same steps by way of `works`. The last tests send references that name no picture,
 * or name one so often that the result would be too large.
 */
import { randomBytes } from 'node:crypto';
import { beforeEach, expect, onTestFinished, test, vi } from 'vitest';
import { type AnimationProject, createProject } from '#animation/document';
import { bytesToBase64 } from '#basics';
import { uploadCloudProject } from '#cloud';
import { mediaReference } from '#collaboration/document';
import { createFigFile } from '#design/formats/testing';
import { uploadDesign } from '#design/host';
import { sentBytes, serverAbilities, serverConnection, sha256Hex } from '#platform';
import { fetchFrom } from '../testing/fetchFrom';
import { openTestServer, type TestBrowser } from '../testing/openTestServer';

/**
 * Random bytes hardly compress, so a photo that is sent costs about its 200,000 bytes at least.
 */
const photos = Array.from({ length: 4 }, () => new Uint8Array(randomBytes(200_000)));

let anna: TestBrowser;
let userId = '';
/** Bytes that went out meanwhile. */
async function bytesOf(upload: () => Promise<unknown>): Promise<number> {
  const before = sentBytes();
  await upload();
  return sentBytes() - before;
}

beforeEach(async () => {
  const { server, signIn } = await openTestServer();
  anna = await signIn('Анна');
  const page = await fetchFrom(server, 'Анна');
  userId = page.userId;
  vi.stubGlobal('fetch', page.fetch);
  // What the connection has learnt about this server is dropped, as the next test opens another
  // one.
  onTestFinished(() => {
    vi.unstubAllGlobals();
    delete serverConnection().abilities;
  });
  await serverAbilities();
});

function projectOf(count: number, change: Partial<AnimationProject> = {}) {
  const texts = photos
    .slice(0, count)
    .map((bytes, k) => `data:image/${k % 2 ? 'jpeg' : 'png'};base64,${bytesToBase64(bytes)}`);
  // Each picture stands in two layers: with a count of 3, layers 0 and 3 have the same source.
  const layers = [...texts, ...texts].map((source, k) => ({ id: `${k}`, image: { source, width: 9, height: 9 } }));
  return { ...createProject('Фото'), id: 'photos', ...change, layers } as unknown as AnimationProject;
}

const storedProject = async () => (await anna.send({ url: '/api/projects/photos' })).body;

const designOf = (count: number, updatedAt = '2026-01-02T10:00:00Z') => ({
  id: 'photos',
  title: 'Фото',
  createdAt: '2026-01-01T10:00:00.000Z',
  updatedAt,
  bytes: createFigFile([{ guid: { sessionID: 0, localID: 0 }, type: 'DOCUMENT', name: updatedAt }], {
    images: photos.slice(0, count).map((data, k) => ({ name: `images/${k}`, data })),
  }),
});

const storedDesign = async () => (await anna.ask('GET /api/designs/photos')).body.design.base64;

const works = {
  project: {
    send: async (count: number, version: number, title = `${version}`) => {
      const project = projectOf(count, { title });
      const sent = await bytesOf(() => uploadCloudProject(project, version, userId));
      // Compares the JSON text and not the parsed project, so a changed order of keys would fail
      // too.
      expect(await storedProject()).toContain(`"project":${JSON.stringify(project)}`);
      return sent;
    },
  },
  design: {
    send: async (count: number, version: number) => {
      // The version becomes the seconds of the date, which limits it to one digit. It gives each
      // upload a state of its own.
      const design = designOf(count, `2026-01-02T10:00:0${version}Z`);
      const sent = await bytesOf(() => uploadDesign(design, version, undefined, userId));
      expect(await storedDesign()).toBe(bytesToBase64(design.bytes));
      return sent;
    },
  },
};

test.each(Object.entries(works))(
  'of a %s only the new pictures are sent, and it is stored letter for letter',
  async (_, { send }) => {
    expect(await send(3, 0)).toBeGreaterThan(600_000);
    expect(await send(3, 1)).toBeLessThan(20_000);
    const sentWithNew = await send(4, 2);
    // The fourth photo alone is 200,000 bytes, so less can't carry it. All four would be 800,000,
    // so below 450,000 the other three can't have gone along.
    expect(sentWithNew).toBeGreaterThan(200_000);
    expect(sentWithNew).toBeLessThan(450_000);
    expect(await send(1, 3)).toBeLessThan(20_000);
  },
);

test('a text that only looks like a reference stays what it is', async () => {
  await works.project.send(1, 0);
  const [layer] = projectOf(1).layers;
  // Has the form of a reference, but no picture has this hash. The layer beside it has one that
  // the server knows, so both cases meet in one project.
  const source = mediaReference('a'.repeat(64));
  const project = { ...projectOf(1), layers: [layer, { ...layer, image: { source, width: 9, height: 9 } }] };
  await uploadCloudProject(project, 1, userId);
  expect(await storedProject()).toContain(`"project":${JSON.stringify(project)}`);
});

test('a few references can’t become more than may be sent, and an old version is refused as always', async () => {
  await works.project.send(1, 0);
  await works.design.send(1, 0);
  // A project's picture goes by the hash of its whole data URL as text, a design's by the hash of
  // the bare bytes, as below.
  const source = mediaReference(sha256Hex(new TextEncoder().encode(projectOf(1).layers[0].image?.source)));
  // The source has about 266,700 characters, so 100,000 of them would come to some 27 GB.
  const layers = Array.from({ length: 100_000 }, () => ({ image: { source } }));
  const sendProject = (version: number) =>
    anna.ask('PUT /api/projects/photos', { projectWithReferences: { ...projectOf(0), layers }, version });
  const { bytes, ...summary } = designOf(1);
  const picture = mediaReference(sha256Hex(photos[0]));
  // 30 bytes make 40 base64 letters without padding, so more can follow. The thousand references
  // stand for 200 MB.
  const base64 = [bytesToBase64(bytes.slice(0, 30)), ...Array.from({ length: 1000 }, () => picture)];
  const sendDesign = (version: number) =>
    anna.ask('PUT /api/designs/photos', { design: { ...summary, base64 }, version });
  // The server holds version 1 of both. A refused upload leaves it at that, so 2 is a conflict
  // each time, and is answered as such in spite of the size.
  expect([await sendProject(1), await sendProject(2), await sendDesign(1), await sendDesign(2)]).toMatchObject([
    { status: 413 },
    { status: 409 },
    { status: 400 },
    { status: 409 },
  ]);
});
