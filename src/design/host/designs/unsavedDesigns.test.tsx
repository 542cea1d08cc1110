import { expect, test, vi } from 'vitest';
import { designEditsSince, parseDesignBytes, serializeDesign } from '#design/formats';
import { SceneGraph } from '#design/scene';
import type { DesignDocument } from './DesignDocument';
import { getDesign, listDesigns, removeDesign, saveDesign } from './designStore';
import { keepUnsavedEdits } from './unsavedDesigns';

const addLayer = (graph: SceneGraph, name: string) => graph.createNode('ELLIPSE', graph.getPages()[0].id, { name });

/** A design as this page has it open, and as another window has saved it with a layer more. */
async function openTwice() {
  const graph = new SceneGraph();
  addLayer(graph, 'One');
  const date = '2030-01-01T00:00:00Z';
  const open: DesignDocument = {
    id: crypto.randomUUID(),
    title: 'Лого',
    createdAt: date,
    updatedAt: date,
    bytes: await serializeDesign(graph),
  };
  const there = await parseDesignBytes(open.bytes.slice());
  addLayer(there, 'Other');
  const other = { ...open, updatedAt: '2030-01-01T00:00:01Z', bytes: await serializeDesign(there) };
  return { open, other, graph: await parseDesignBytes(open.bytes) };
}

async function edited(from: DesignDocument, graph: SceneGraph) {
  const edits = designEditsSince(from.bytes, graph, {});
  if (!edits) throw new Error('Nothing is told.');
  return { from, edits };
}

async function layersOf(id: string) {
  const { document } = (await getDesign(id)) ?? {};
  const graph = document && (await parseDesignBytes(document.bytes));
  return [document?.title, ...(graph?.getChildren(graph.getPages()[0].id).map(({ name }) => name) ?? [])];
}

test.each([
  ['the state that they were made of', false, ['Знак', 'One', 'Own']],
  ['what another window has saved since', true, ['Знак', 'One', 'Other', 'Own']],
])('edits that a page leaves come on top of %s', async (_, isChangedElsewhere, expected) => {
  const { open, other, graph } = await openTwice();
  await saveDesign(open);
  if (isChangedElsewhere) await saveDesign(other);
  addLayer(graph, 'Own');
  const last = { ...open, title: 'Знак', updatedAt: '2030-01-01T00:00:02Z' };
  await keepUnsavedEdits(last, 'guest', [await edited(open, graph)]);
  await vi.waitFor(async () => expect(await layersOf(open.id)).toEqual(expected));
  expect((await listDesigns()).filter(({ title }) => title.includes('Копия'))).toEqual([]);
});

test('a save that was on its way when the page ended makes no layer twice, and a deleted design stays deleted', async () => {
  const { open, graph } = await openTwice();
  await saveDesign(open);
  const { id } = addLayer(graph, 'Own');
  const saving = { ...open, updatedAt: '2030-01-01T00:00:01Z', bytes: await serializeDesign(graph) };
  graph.updateNode(id, { name: 'Last' });
  const steps = [await edited(open, graph), await edited(saving, graph)];
  await saveDesign(saving);
  const leave = (second: number) =>
    keepUnsavedEdits({ ...open, updatedAt: `2030-01-01T00:00:0${second}Z` }, 'guest', steps);
  await leave(2);
  await vi.waitFor(async () => expect(await layersOf(open.id)).toEqual(['Лого', 'One', 'Last']));
  await removeDesign(open.id);
  await leave(3);
  await new Promise((resolve) => setTimeout(resolve, 1000));
  expect(await getDesign(open.id)).toBeUndefined();
});
