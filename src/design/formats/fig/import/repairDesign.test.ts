/*
 * Checks that repairing a design drops components nobody uses any more and separates doubled
 * slots, while everything still in use stays. Each test damages a rich sample document; two of
 * them also save and reopen it, so that the repair meets what a file really brings back. The
 * repair changes the graph in place and is run again after further deletions.
 */
import { expect, test } from 'vitest';
import { createRichDocument, layerNamed } from '#design/scene/testing';
import { decodeFigFile } from '../../testing/decodeFigFile';
import { serializeDesign } from '../saving/serializeDesign';
import type * as Fig from '../schema/FigRecords';
import { readDesign } from './readDesign';
import { repairDesign } from './repairDesign';

test('a component that only stood in for a deleted one goes with its last instance', async () => {
  const { graph, ids } = createRichDocument();
  graph.deleteNode(ids.variants);
  graph.deleteNode(ids.other);
  const { graph: opened } = readDesign(await serializeDesign(graph));
  // Looks the page up anew on each call, since repairs change it. Without such a page it gives
  // undefined, which equals neither 1 nor 0.
  const hidden = () => opened.getPages(true).find(({ internalOnly }) => internalOnly)?.childIds.length;
  repairDesign(opened);
  expect(hidden()).toBe(1);
  // It counts as deleted in every file.
  for (const design of [graph, opened]) {
    const { nodeChanges = [] } = decodeFigFile(await serializeDesign(design)) as Fig.Message;
    // The array must match in length too: exactly one record is marked as deleted, and it is the
    // component.
    expect(nodeChanges.filter(({ isSoftDeleted }) => isSoftDeleted)).toMatchObject([{ type: 'SYMBOL' }]);
  }
  const list = layerNamed(opened, opened.rootId, 'List');
  // What somebody makes of the instance is a component like any other.
  const [instance] = opened.getChildren(list.id).filter(({ type }) => type === 'INSTANCE');
  const { pluginData } = opened.createNode('COMPONENT', list.id, { name: 'Made', pluginData: instance.pluginData });
  // Makes sure that the instance's plugin data really came along. Without it, the survival of the
  // new component below would prove little.
  expect(pluginData).toHaveLength(1);
  for (const { id, type } of opened.getChildren(list.id)) if (type === 'INSTANCE') opened.deleteNode(id);
  repairDesign(opened);
  // The last instance is gone, so the component goes as well. Here the page itself stays, with no
  // children.
  expect(hidden()).toBe(0);
  expect(layerNamed(opened, list.id, 'Made').type).toBe('COMPONENT');
});

test('components that came with pasted layers go once no layer shows them and no property offers them', () => {
  const { graph, ids } = createRichDocument();
  const { id } = graph.addPage('Clipboard dependencies');
  graph.updateNode(id, { internalOnly: true });
  for (const component of [ids.variants, ids.icon]) graph.reparentNode(component, id);
  graph.deleteNode(ids.button);
  repairDesign(graph);
  // The other button is still there and keeps its component, and through that the icon.
  expect(graph.getChildren(id).map(({ name }) => name)).toEqual(['Button', 'Icon']);
  graph.deleteNode(ids.other);
  repairDesign(graph);
  // The icon was only in the buttons.
  expect(graph.getNode(id)).toBeUndefined();
});

test('a slot that a file has twice is the first frame, and instances show what they put there once', async () => {
  const { graph, ids } = createRichDocument();
  const slot = layerNamed(graph, ids.plain, 'Slot');
  graph.cloneTree(slot.id, ids.plain, { name: 'Copy' });
  // Brings the cloned frame into the instance, so that the button has both frames before its slot
  // is filled.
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
  // The first frame keeps what the instance put there. The copy in the instance is emptied and
  // then synced with its component, which has the filler there.
  expect(contents).toEqual([['Own'], ['Filler']]);
});
