/*
 * Publishes kits through a test server and looks at them as their author, as another user and as a
 * guest without an account. Each test opens its own server with openAuthor, where Anna has sent
 * her answer to the terms, and then changes the one sample kit in the way that it needs. They
 * check that a design arrives unharmed, that photos lose their place, that a reported kit's
 * changes wait, and that kits which are too slow or broken are refused with nothing stored.
 */
import { createHash } from 'node:crypto';
import { unzipSync, zipSync } from 'fflate';
import { expect, test } from 'vitest';
import { createDesignBytes, hashImageBytes, openFigArchive, serializeDesign } from '#design/formats';
import { sampleKit } from '#design/host/testing';
import { SceneGraph } from '#design/scene';
import { solid } from '#design/scene/testing';
import { notePlace, photoStart } from '#platform/testing';
import { openTestServer } from '../testing/openTestServer';

const kit = sampleKit();

async function openAuthor() {
  const server = await openTestServer();
  const anna = await server.signIn('Анна');
  await anna.ask('POST /api/community/terms', { version: '2026-10-12' });
  return { ...server, anna };
}

test('a kit goes to everybody with the design that it comes from', async () => {
  const { anna, openBrowser } = await openAuthor();
  const bytes = Buffer.from(await createDesignBytes());
  const design = { filename: 'Кнопки.fig', base64: bytes.toString('base64') };
  const { body } = await anna.ask('POST /api/kits', { kit, design });
  const { id } = body.publication;

  const guest = openBrowser();
  // The search is in small letters and only the beginning of the name, and still finds the kit.
  // The whole answer is compared, so a field too many would fail here as well.
  expect((await guest.ask('GET /api/kits?view=all&search=кноп&offset=0')).body).toEqual({
    kits: [
      {
        id,
        metadata: { name: 'Кнопки', description: '' },
        author: { id: anna.userId, displayName: 'Анна', username: 'Анна', avatarUrl: null },
        componentCount: 1,
        design: {
          filename: 'Кнопки.fig',
          byteLength: bytes.length,
          sha256: createHash('sha256').update(bytes).digest('hex'),
        },
        status: 'approved',
        saved: false,
        saves: 0,
      },
    ],
    hasMore: false,
  });
  expect((await guest.ask(`GET /api/kits/${id}`)).body.kit).toMatchObject({ components: [{ id: 'main' }] });
  // The design comes as plain bytes and not as JSON, so this takes the raw answer.
  const file = await guest.send({ method: 'GET', url: `/api/kits/${id}/design` });
  expect(file.headers).toMatchObject({
    'content-type': 'application/octet-stream',
    'content-length': String(bytes.length),
  });
  // No photo in this design tells a place, so the server has to keep the file byte for byte;
  // otherwise the length and hash in the list would be wrong too.
  expect(file.rawPayload.equals(bytes)).toBe(true);

  const boris = await openBrowser();
  // Boris has a browser but hasn't signed in: guests may read kits, but not save them.
  expect((await boris.ask(`POST /api/kits/${id}/save`, {})).status).toBe(401);
  expect((await anna.ask(`POST /api/kits/${id}/save`, { saved: true })).body).toEqual({ saved: true });
  expect((await anna.ask('GET /api/kits?view=saved')).body.kits).toMatchObject([{ id, saved: true }]);
  expect((await anna.ask(`DELETE /api/kits/${id}`)).status).toBe(204);
  expect((await guest.ask(`GET /api/kits/${id}/design`)).status).toBe(404);
});

test('the author of a reported kit is told that its next state waits', async () => {
  const { anna, signIn } = await openAuthor();
  const { id } = (await anna.ask('POST /api/kits', { kit })).body.publication;
  const boris = await signIn('Борис');
  await boris.ask('POST /api/content-reports', { kind: 'kit', id, reason: 'unsafe' });
  // Only the name changes. The kit keeps its own id in the metadata, so this goes to the same
  // publication instead of making a second one.
  const changed = { ...kit, metadata: { ...kit.metadata, name: 'Знаки' } };
  const { publication } = (await anna.ask('POST /api/kits', { kit: changed })).body;
  // The others go on seeing the approved state with its old name; only "correction" tells the
  // author that the new one waits.
  expect(publication).toMatchObject({ id, metadata: { name: 'Кнопки' }, status: 'approved', correction: 'pending' });
});

test('photos of a kit, and of its design, tell nobody where they were taken', async () => {
  const { anna, openBrowser } = await openAuthor();
  // notePlace adds a place to photoStart, so photoStart is also exactly what must be left once the
  // server has taken the place out.
  const photo = notePlace(photoStart);
  const graph = new SceneGraph();
  const imageHash = hashImageBytes(photo);
  graph.images.set(imageHash, photo);
  const fills = [{ ...solid(0, 0, 0), type: 'IMAGE', imageHash } as const];
  graph.createNode('RECTANGLE', graph.getPages()[0].id, { fills });
  const design = { filename: 'a.fig', base64: Buffer.from(await serializeDesign(graph)).toString('base64') };
  const sourceOf = (bytes: Uint8Array) => `data:image/jpeg;base64,${Buffer.from(bytes).toString('base64')}`;
  // The constants "component" and "bar" stand further down. That works because a test's body runs
  // only after the whole module has been read; code at the top level couldn't use them here.
  const { project } = component;
  // The second way for a photo into a kit: as a data URL inside a component's SVG, apart from the
  // design file.
  const picture = { tag: 'image', attrs: { href: sourceOf(photo), width: '9', height: '9' }, children: [] };
  const svg = { root: { tag: 'svg', attrs: {}, children: [picture] }, width: 9, height: 9 };
  const components = [{ ...component, project: { ...project, layers: [{ ...project.layers[0], svg }] } }];
  const { id } = (await anna.ask('POST /api/kits', { kit: { ...kit, components }, design })).body.publication;

  const guest = openBrowser();
  const published = (await guest.ask(`GET /api/kits/${id}`)).body.kit;
  expect(published.components[0].project.layers[0].svg.root.children[0].attrs.href).toBe(sourceOf(photoStart));
  const file = await guest.send({ method: 'GET', url: `/api/kits/${id}/design` });
  // Images are stored under the hash of their bytes, so the plain photo needs a new name as well.
  // The comparison also shows that the old one is gone from the file.
  expect(openFigArchive(new Uint8Array(file.rawPayload)).images).toEqual([[hashImageBytes(photoStart), photoStart]]);
});

const [component] = kit.components;
const [bar] = component.project.layers;
/** As many components, each with so many lines from edge to edge. */
const scribbles = (count: number, lines: number) => {
  // A zigzag of 50 points: x jumps between 200 and -200, while y goes from -200 in steps of 8 to
  // 192.
  const points = Array.from({ length: 50 }, (_, k) => ({ x: k % 2 ? -200 : 200, y: 8 * k - 200 }));
  const line = { ...bar, kind: 'path', points, width: 100, height: 50, stroke: '#000000', strokeWidth: 10 };
  const layers = Array.from({ length: lines }, (_, k) => ({ ...line, id: `line${k}` }));
  const components = Array.from({ length: count }, (_, k) => ({
    ...component,
    id: `part${k}`,
    project: { ...component.project, layers },
  }));
  return { ...kit, components };
};

test('a kit may be as costly to draw as a work, its components together', async () => {
  const { anna } = await openAuthor();
  const publish = async (count: number, lines: number) =>
    (await anna.ask('POST /api/kits', { kit: scribbles(count, lines) })).status;
  // One component with 10 lines passes. Twelve of them would each pass alone, so only the sum of
  // their 120 lines can stop them. In the last case a single component with 100 lines is too much.
  expect([await publish(1, 10), await publish(12, 10), await publish(1, 100)]).toEqual([200, 400, 400]);
});

const damaged = Buffer.from('fig-kiwi, and nothing more').toString('base64');
/** It would hold up everybody to pack it anew without what its photo tells. */
const swollen = zipSync({
  ...unzipSync(await createDesignBytes()),
  'images/photo': notePlace(photoStart),
  'images/zeros': new Uint8Array(8_000_000),
});
// The zeros shrink to very little in the archive, so the upload itself is small, but unpacked
// their 8,000,000 bytes are more than 6 MiB. An empty reason fits every text, so for the damaged
// design only the status counts. The .svg is refused for its name, whatever its bytes are.
test.each([
  ['a kit without components', { kit: { ...kit, components: [] } }, 'В UI Kit должно быть от 1 до 64 компонентов.'],
  ['a design that opens nowhere', { kit, design: { filename: 'a.fig', base64: damaged } }, ''],
  [
    'a design that is small until it is unpacked',
    { kit, design: { filename: 'a.fig', base64: Buffer.from(swollen).toString('base64') } },
    'Прикрепите файл .fig размером до 6 МиБ.',
  ],
  ['a design of another kind', { kit, design: { filename: 'a.svg', base64: damaged } }, 'Прикрепите файл .fig'],
])('%s is refused', async (_, body, reason) => {
  const { anna } = await openAuthor();
  const { status, body: answer } = await anna.ask('POST /api/kits', body);
  expect([status, answer.error.includes(reason)]).toEqual([400, true]);
  // A refusal must leave nothing behind, not even in the author's own list.
  expect((await anna.ask('GET /api/kits?view=mine')).body.kits).toEqual([]);
});
