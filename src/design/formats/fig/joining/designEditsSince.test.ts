/*
 * Checks that the edits told by `designEditsSince` are small, and that putting them on the old
 * file gives what a full save of the open design gives. Each test opens a file of cards, edits the
 * graph that was noted for it, and asks for the edits. `noteOpenedFile` has to come before that,
 * since edits are told only for a design known to belong to the file. Further tests cover pictures
 * that are no longer used, a graph that isn't the noted one, and a save that arrives in between.
 */
import { expect, test } from 'vitest';
import { SceneGraph } from '#design/scene';
import { layerNamed, solid } from '#design/scene/testing';
import { designDifferences } from '../../testing/designDifferences';
import { recordDifferences } from '../../testing/recordDifferences';
import { openFigArchive } from '../container/openFigArchive';
import { readDesign } from '../import/readDesign';
import { serializeDesign } from '../saving/serializeDesign';
import { designEditsSince } from './designEditsSince';
import { noteOpenedFile } from './designsOfFiles';
import { figEditsOnTop, figWithEdits } from './figEditsOnTop';

/**
 * Goes down name by name, so that `Card/Front` is the layer in the component and not its
 * counterpart in `Shown`.
 */
const named = (graph: SceneGraph, path: string) =>
  path.split('/').reduce((id, name) => layerNamed(graph, id, name).id, graph.rootId);

/** Cards with a photo, which is most of the file, and a color that the design shares. */
async function openCards() {
  const graph = new SceneGraph();
  const photo = 'ab'.repeat(20);
  // Random bytes hardly compress, so any file that holds the photo is about 50,000 bytes or
  // larger.
  graph.images.set(photo, crypto.getRandomValues(new Uint8Array(50_000)));
  const page = graph.getPages()[0].id;
  const card = graph.createNode('COMPONENT', page, { name: 'Card' }).id;
  for (const name of ['Back', 'Front']) graph.createNode('RECTANGLE', card, { name });
  graph.updateNode(named(graph, 'Card/Back'), { fills: [{ ...solid(0, 0, 0), type: 'IMAGE', imageHash: photo }] });
  graph.createInstance(card, page, { name: 'Shown' });
  graph.createNode('RECTANGLE', page, { name: 'Ink', sharedStyleType: 'FILL', fills: [solid(0, 0, 0)] });
  const file = await serializeDesign(graph);
  const { graph: opened } = readDesign(file);
  await noteOpenedFile(file, opened);
  return { file, graph: opened };
}

function copy(graph: SceneGraph, path: string): void {
  // The copy leaves out the identity and children of its source, but keeps its fills, so a copy of
  // `Card/Back` shows the photo as well.
  const { id: _id, childIds: _childIds, parentId, ...fields } = graph.getNode(named(graph, path)) ?? {};
  graph.createNode('RECTANGLE', parentId ?? '', { ...fields, name: 'Copy' });
}

test.each<[string, (graph: SceneGraph) => void]>([
  ['another name', (graph) => graph.updateNode(named(graph, 'Card/Front'), { name: 'Top' })],
  ['another order', (graph) => graph.reorderChild(named(graph, 'Card/Front'), named(graph, 'Card'), 0)],
  ['a layer less', (graph) => graph.deleteNode(named(graph, 'Card/Front'))],
  [
    'copies of layers',
    (graph) => {
      for (const path of ['Card/Front', 'Card/Back']) copy(graph, path);
    },
  ],
  ['a page more', (graph) => graph.createNode('FRAME', graph.addPage('Next').id, { name: 'Frame' })],
])('a file gets %s from what was done since, without the pictures that it has', async (_, edit) => {
  const { file, graph } = await openCards();
  let known = file;
  // The second time it was saved by the same page.
  for (const step of [edit, () => copy(graph, 'Card/Back')]) {
    // The second round builds on `whole`, which was never passed to `noteOpenedFile` here: having
    // been written from this graph must be enough for edits to be told.
    step(graph);
    graph.syncInstances(named(graph, 'Card'));
    const edits = designEditsSince(known, graph, {});
    if (!edits) throw new Error('Nothing is told.');
    // Both little files together stay below the size of the photo alone, so neither can carry it.
    expect(edits.before.length + edits.after.length).toBeLessThan(50_000);
    const [joined, whole] = [figWithEdits(known, edits), await serializeDesign(graph)];
    // Compared both ways round, so that a difference seen from one side only counts too.
    expect([...recordDifferences(whole, joined), ...recordDifferences(joined, whole)]).toEqual([]);
    expect(designDifferences(readDesign(whole).graph, readDesign(joined).graph)).toEqual([]);
    known = whole;
  }
});

test('pictures that no layer shows any more go, so that the file stays within its limit', async () => {
  const { file, graph } = await openCards();
  // The instance shows the photo as well, so both have to go before it is unused.
  for (const path of ['Shown', 'Card/Back']) graph.deleteNode(named(graph, path));
  const edits = designEditsSince(file, graph, {});
  if (!edits) throw new Error('Nothing is told.');
  expect(openFigArchive(figWithEdits(file, edits)).images).toEqual([]);
});

test('nothing is told of a design other than the one that was last read from the file', async () => {
  const { file, graph } = await openCards();
  // Notes a second graph for the same bytes, which takes the place of the first; `graph` is then
  // no longer the one to compare with.
  await noteOpenedFile(file, readDesign(file).graph);
  graph.updateNode(named(graph, 'Card/Front'), { name: 'Top' });
  expect(designEditsSince(file, graph, {})).toBeUndefined();
});

test('a new layer is there once where a save of the same page has come to the device meanwhile', async () => {
  const { file, graph } = await openCards();
  const { id } = graph.createNode('FRAME', graph.getPages()[0].id, { name: 'New' });
  const saved = await serializeDesign(graph);
  graph.updateNode(id, { name: 'Newer' });
  // Told since `file`, not since `saved`, so the frame counts as new in the edits although `saved`
  // has it already. Joining must see one layer and take its later name.
  const edits = designEditsSince(file, graph, {});
  if (!edits) throw new Error('Nothing is told.');
  const { graph: joined } = readDesign(figEditsOnTop(edits.before, edits.after, saved).bytes);
  expect(joined.getChildren(joined.getPages()[0].id).map(({ name }) => name)).toEqual(['Card', 'Shown', 'Newer']);
});
