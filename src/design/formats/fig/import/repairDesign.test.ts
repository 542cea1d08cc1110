import { expect, test } from 'vitest';
import { createRichDocument, layerNamed } from '#design/scene/testing';
import { serializeDesign } from '../saving/serializeDesign';
import { readDesign } from './readDesign';
import { repairDesign } from './repairDesign';

test('a component that only stood in for a deleted one goes with its last instance', async () => {
  const { graph, ids } = createRichDocument();
  graph.deleteNode(ids.variants);
  graph.deleteNode(ids.other);
  const { graph: opened } = readDesign(await serializeDesign(graph));
  const hidden = () => opened.getPages(true).find(({ internalOnly }) => internalOnly)?.childIds.length;
  repairDesign(opened);
  expect(hidden()).toBe(1);
  const list = layerNamed(opened, opened.rootId, 'List');
  for (const { id, type } of opened.getChildren(list.id)) if (type === 'INSTANCE') opened.deleteNode(id);
  repairDesign(opened);
  expect(hidden()).toBe(0);
});

test('a slot that a file has twice is the first frame, and instances show what they put there once', async () => {
  const { graph, ids } = createRichDocument();
  const slot = layerNamed(graph, ids.plain, 'Slot');
  graph.cloneTree(slot.id, ids.plain, { name: 'Copy' });
  graph.syncInstances(ids.plain);
  const filled = layerNamed(graph, ids.button, 'Slot');
  graph.deleteNode(filled.childIds[0]);
  graph.createNode('ELLIPSE', filled.id, { name: 'Own' });
  graph.updateNode(ids.button, { componentPropertyAssignments: { 'slot Plain': '' } });
  const { graph: opened } = readDesign(await serializeDesign(graph));
  repairDesign(opened);
  const list = layerNamed(opened, opened.rootId, 'List');
  const contents = ['Slot', 'Copy'].map((name) =>
    opened.getChildren(layerNamed(opened, list.id, name).id).map((each) => each.name),
  );
  expect(contents).toEqual([['Own'], ['Filler']]);
});
