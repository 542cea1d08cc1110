/*
 * Runs each operation of a table on a fresh document and checks that undo and redo bring back
 * exactly the states before and after it. Each row gets the graph with the ids and variables of
 * `createRichDocument`, does its work while `recordGraphChange` is listening, and leaves the
 * comparing to the one test at the end. That test also asks `graphFaults` whether the graph still
 * holds together. A new row needs no expectations of its own, but it has to change something.
 */
import { expect, test } from 'vitest';
import { removeComponentProperty, setInstancePropertyValue } from '../components/componentProperties';
import { markInstanceOverrides } from '../components/markInstanceOverrides';
import { scaleNodeFields } from '../resizing/scaleNodeFields';
import { claimSlotContent, clearSlotContent, getSlotEditContext, resetSlotContent } from '../slots/slotContent';
import { createSlotProperty } from '../slots/slotProperties';
import { createRichDocument, solid } from '../testing/createRichDocument';
import { graphFaults, graphState } from '../testing/graphState';
import { layerNamed } from '../testing/layerNamed';
import { applyTransfer } from '../transfer/applyTransfer';
import { planTransfer } from '../transfer/planTransfer';
import { recordGraphChange } from '../undo/recordGraphChange';
import { restoreGraphChange } from '../undo/restoreGraphChange';
import { applyBoundVariables } from '../variables/applyBoundVariables';

type Document = ReturnType<typeof createRichDocument>;

/** Everything that can be done to a document. New operations get a row. */
const operations: Record<string, (document: Document) => unknown> = {
  'add a page': ({ graph }) => graph.addPage('Page 2'),
  'edit fields': ({ graph, ids }) => graph.updateNode(ids.list, { fills: [solid(0, 0, 0)], x: 7, name: 'New' }),
  'write a text': ({ graph, ids }) => graph.updateNode(ids.title, { text: 'Bye', fontSize: 20 }),
  'change a type': ({ graph, ids }) => graph.updateNode(ids.section, { type: 'FRAME', booleanOperation: 'EXCLUDE' }),
  'remove a field': ({ graph, ids }) => graph.restoreNodeProperties(ids.union, { x: 3 }, ['booleanOperation']),
  'create a subtree': ({ graph, ids }) =>
    graph.createNode('TEXT', graph.createNode('FRAME', ids.list).id, { text: 'a' }),
  'move a node into a turned group': ({ graph, ids }) => graph.reparentNode(ids.row, ids.group),
  'move a node out of it': ({ graph, ids }) => graph.reparentNode(ids.star, ids.pageId),
  'reorder children': ({ graph, ids }) => graph.reorderChild(ids.title, ids.list, 1),
  'put a node among others': ({ graph, ids }) => graph.insertChildAt(ids.title, ids.pageId, 1),
  'delete a subtree': ({ graph, ids }) => graph.deleteNode(ids.group),
  'move a node out and delete the rest': ({ graph, ids }) => {
    // Moved out first, so that deleting the group doesn't take it along. The later edit makes one
    // record hold a move, a deletion around it and a change of the same node.
    graph.reparentNode(ids.star, ids.list);
    graph.deleteNode(ids.group);
    graph.updateNode(ids.star, { rotation: 0 });
  },
  'bind a field': ({ graph, ids, variables }) => graph.bindVariable(ids.row, 'opacity', variables.gap),
  'unbind a field': ({ graph, ids }) => graph.unbindVariable(ids.list, 'fills/1/color'),
  'write what variables say': ({ graph }) => applyBoundVariables(graph),
  'remove a variable': ({ graph, variables }) => graph.removeVariable(variables.wideGap),
  'create a collection': ({ graph }) => graph.createVariable('Size', 'FLOAT', graph.createCollection('Sizes').id),
  'remove a collection': ({ graph, variables }) => {
    // Made first, so that a collection is left once the other is gone.
    graph.createCollection('Last');
    graph.removeCollection(variables.theme);
  },
  'change modes': ({ graph, variables: { theme, dark } }) => {
    // The mode is made the active and the default one before it goes, so its removal has to find a
    // substitute for both, and undo has to bring both back.
    graph.setActiveMode(theme, dark);
    graph.setDefaultMode(theme, dark);
    graph.renameMode(theme, dark, 'Night');
    graph.createMode(theme, 'Dusk');
    graph.removeMode(theme, dark);
  },
  'bring nodes from another document': ({ graph, ids }) => {
    // A second document of the same make is the source, so the nodes come from a graph that isn't
    // being recorded.
    const { graph: source, ids: others } = createRichDocument();
    const roots = { rootIds: [others.vector, others.line], dependencyPageIds: [] };
    applyTransfer(graph, planTransfer({ source, target: graph, parentId: ids.list, ...roots }));
  },
  'create a component and an instance of it': ({ graph, ids }) =>
    graph.createInstance(graph.createNode('COMPONENT', ids.pageId).id, ids.list),
  'change a component': ({ graph, ids }) => {
    graph.updateNode(layerNamed(graph, ids.plain, 'Label').id, { text: 'Buy', x: 9 });
    graph.deleteNode(layerNamed(graph, ids.plain, 'Icon').id);
    graph.createNode('ELLIPSE', layerNamed(graph, ids.plain, 'Slot').id);
    // Both variants are passed in one call, after the edits to one of them, so the record also
    // holds what the instances take over from their components.
    graph.syncInstancesTogether([ids.plain, ids.bold]);
  },
  'delete a component': ({ graph, ids }) => graph.deleteNode(ids.plain),
  'change a layer of an instance': ({ graph, ids }) => {
    graph.updateNode(layerNamed(graph, ids.other, 'Label').id, { text: 'Mine' });
    // An update alone doesn't say that the instance now differs on purpose; the mark is set by
    // this separate call, and it has to be undone as well.
    markInstanceOverrides(graph, layerNamed(graph, ids.other, 'Label').id, ['text']);
  },
  'bind a layer of an instance': ({ graph, ids, variables }) =>
    graph.bindVariable(layerNamed(graph, ids.other, 'Shape').id, 'opacity', variables.gap),
  'choose a property': ({ graph, ids }) => {
    // The filter takes undefined out of the type. Were the component missing, the loop would throw
    // and the row would fail.
    const [component] = [graph.getNode(ids.plain)].filter((node) => node !== undefined);
    for (const definition of component.componentPropertyDefinitions) {
      // A swap needs the id of a component, while the other kinds of property take the same plain
      // word.
      setInstancePropertyValue(graph, ids.other, definition, definition.type === 'INSTANCE_SWAP' ? ids.icon : 'Yes');
    }
  },
  'remove a property': ({ graph, ids }) => removeComponentProperty(graph, ids.plain, 'label'),
  'switch a variant': ({ graph, ids }) => graph.swapInstanceComponent(ids.other, ids.bold),
  'fill a slot, switch the variant and back': ({ graph, ids }) => {
    // Filled while one variant is in place, then sent to the other variant and back, so that the
    // record covers content of the instance's own through two swaps. The layer is looked up by
    // name each time instead of being kept.
    const context = getSlotEditContext(graph, layerNamed(graph, ids.other, 'Slot').id);
    if (context.kind === 'slot') claimSlotContent(graph, context);
    graph.createNode('TEXT', layerNamed(graph, ids.other, 'Slot').id);
    graph.swapInstanceComponent(ids.other, ids.bold);
    graph.swapInstanceComponent(ids.other, ids.plain);
  },
  'reset a slot': ({ graph, ids }) => {
    const context = getSlotEditContext(graph, layerNamed(graph, ids.other, 'Slot').id);
    // Narrows the type for the calls below. Leaving here would change nothing, and the test would
    // then fail because before and after are equal.
    if (context.kind !== 'slot') return;
    clearSlotContent(graph, context);
    resetSlotContent(graph, context);
  },
  'make a frame a slot': ({ graph, ids }) =>
    createSlotProperty(graph, graph.createNode('FRAME', ids.plain, { name: 'More' }).id, 'more'),
  'detach an instance': ({ graph, ids }) => graph.detachInstance(ids.other),
  'copy a subtree into itself': ({ graph, ids }) => graph.cloneTree(ids.group, ids.group),
  'scale a node': ({ graph, ids }) => {
    const vector = layerNamed(graph, ids.group, 'Vector');
    // The fields are worked out from the vector as it is now, and written in one update.
    graph.updateNode(vector.id, scaleNodeFields(vector, 2, true));
  },
  'make a node anew under its old id': ({ graph, ids }) => {
    // Two different nodes have the same id within one record. Undo has to put back the old one
    // with its children, and redo the new frame with its rectangle.
    graph.deleteNode(ids.list);
    graph.createNode('RECTANGLE', graph.createNodeWithId(ids.list, 'FRAME', ids.pageId).id);
  },
};

test.each(Object.entries(operations))('%s: undone and redone, the whole document is as it was', (_, run) => {
  const document = createRichDocument();
  const { graph } = document;
  // Copies the map but not the nodes, so that undo can be checked for bringing back the very same
  // objects.
  const records = new Map(graph.nodes);
  const before = graphState(graph);
  const finish = recordGraphChange(graph);
  run(document);
  const change = finish();
  const after = graphState(graph);
  // Keeps a row that does nothing from passing unnoticed.
  expect(after).not.toEqual(before);
  expect(graphFaults(graph)).toEqual([]);
  // The second round shows that restoring doesn't use up or alter the recorded change.
  for (let round = 0; round < 2; round++) {
    restoreGraphChange(graph, change, 'before');
    expect(graphState(graph)).toEqual(before);
    // Equal content isn't enough: whoever holds a node from before has to find that same object in
    // the graph after undo. Nodes that came with the operation would show up here too, as they
    // have no earlier record.
    expect([...graph.nodes.values()].filter((node) => records.get(node.id) !== node)).toEqual([]);
    restoreGraphChange(graph, change, 'after');
    expect(graphState(graph)).toEqual(after);
    expect(graphFaults(graph)).toEqual([]);
  }
});
