/*
 * Measures how many KB go out while a work is edited for five minutes, against the size of the
 * whole work. The server runs in this same process, and its own `fetch` takes the place of the
 * global one during an upload. Both works are uploaded once while the module loads, so the runs
 * count only what later saves send. sentBy reads a running total before and after, so nothing else
 * may upload meanwhile.
 */
import { randomBytes } from 'node:crypto';
import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { createLayer, createProject } from '#animation/document';
import { uploadCloudProject } from '#cloud';
import { serializeDesign } from '#design/formats';
import { uploadDesign } from '#design/host';
import { createLargeDocument, solid } from '#design/scene/testing';
import { sentBytes, serverAbilities } from '#platform';
import { createServer } from '../server/createServer';
import { fetchFrom } from '../server/testing/fetchFrom';
import type { Comparison } from './Comparison';

const dataFolder = mkdtempSync(join(tmpdir(), 'frestovane-bench-'));
process.once('exit', () => rmSync(dataFolder, { recursive: true }));
const server = await createServer({ dataFolder, origins: [], needsReview: false, hasTestSwitches: true });
const { fetch, userId } = await fetchFrom(server, 'Anna');

const sendAnimation = await eightPhotos();
const sendDesign = await designWithPictures();

/** Whoever never stops saves every two seconds. */
const savesInFiveMinutes = 150;

export default [
  {
    what: 'edit an animation with 8 photos for 5 minutes: sent',
    unit: 'KB',
    run: sendAnimation,
    // One save is measured and multiplied: if it sends 10 KB, five minutes count as 1,500 KB.
    time: async (run) => savesInFiveMinutes * (await sentBy(run)),
    reference: { what: 'the whole work', run: () => {}, time: async () => sendAnimation.size / 1024 },
    goal: 0.3,
  },
  {
    what: 'edit a design of 1,000 layers and 4 MB of pictures: sent',
    unit: 'KB',
    run: sendDesign,
    time: async (run) => savesInFiveMinutes * (await sentBy(run)),
    reference: { what: 'the whole work', run: () => {}, time: async () => sendDesign.size / 1024 },
    goal: 2.5,
  },
] satisfies Comparison[];

/** KB that go out while it runs. */
async function sentBy(run: () => unknown): Promise<number> {
  const before = sentBytes();
  await run();
  return (sentBytes() - before) / 1024;
}

/** Other files of this run may ask other servers. */
async function asAnna(ask: () => Promise<unknown>): Promise<void> {
  const { fetch: outside } = globalThis;
  globalThis.fetch = fetch;
  // Asked through the replaced fetch, so it is this server that answers.
  await serverAbilities();
  // The former fetch comes back also when the upload fails, and the failure still reaches the
  // caller.
  await ask().finally(() => {
    globalThis.fetch = outside;
  });
}

async function eightPhotos() {
  const frame = createProject('Photos');
  const layers = Array.from({ length: 8 }, () => {
    // Random bytes hardly compress, as in real photos. 600,000 of them become 800,000 letters in
    // base64.
    const source = `data:image/jpeg;base64,${randomBytes(600_000).toString('base64')}`;
    return createLayer('rectangle', frame, { image: { source, width: 800, height: 600 } });
  });
  let version = 0;
  const send = () => {
    // All eight layers move, but their photos stay the same strings.
    const moved = layers.map((layer) => ({ ...layer, x: version }));
    return asAnna(() => uploadCloudProject({ ...frame, layers: moved }, version++, userId));
  };
  // The first upload brings the photos along; in a measured run it would be multiplied by 150.
  await send();
  // The size is put on the function itself, so the bench gets both in one value.
  return Object.assign(send, { size: JSON.stringify({ ...frame, layers }).length });
}

async function designWithPictures() {
  const { graph, pageId } = createLargeDocument(1000);
  for (let k = 0; k < 8; k++) {
    // A random name rather than a hash of the bytes; it only has to be the same in the map and in
    // the fill.
    const imageHash = randomBytes(20).toString('hex');
    // Eight pictures of 500,000 bytes make the 4 MB.
    graph.images.set(imageHash, randomBytes(500_000));
    graph.createNode('RECTANGLE', pageId, { fills: [{ ...solid(0, 0, 0), type: 'IMAGE', imageHash }] });
  }
  const { id } = graph.getChildren(pageId)[0];
  const date = new Date().toISOString();
  let version = 0;
  let bytes = await serializeDesign(graph);
  const send = async () => {
    // The version is also the position, so each save has a layer in a new place.
    graph.updateNode(id, { x: version });
    bytes = await serializeDesign(graph);
    const design = { id: 'photos', title: 'Photos', createdAt: date, updatedAt: date, bytes };
    await asAnna(() => uploadDesign(design, version++, undefined, userId));
  };
  // As with the photos, the pictures go out here, before anything is measured.
  await send();
  return Object.assign(send, { size: bytes.length });
}
