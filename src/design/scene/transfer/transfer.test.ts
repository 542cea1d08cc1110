/*
 * Runs transfers between two documents through their whole cycle: plan, apply, capture, revert and
 * apply again. A rich source and a nearly empty target are made anew for each test, and whole
 * graph states are compared before and after, so that stray changes show as well as wrong copies.
 * The later tests make planning or applying fail and check that the target hasn't kept anything of
 * it.
 */
import { expect, test } from 'vitest';
import { SceneGraph } from '../document/SceneGraph';
import { getComponentBehaviour, setComponentBehaviour } from '../metadata/behaviours';
import type { DesignNode } from '../nodes/DesignNode';
import { createRichDocument } from '../testing/createRichDocument';
import { graphFaults, graphState } from '../testing/graphState';
import { layerNamed } from '../testing/layerNamed';
import { applyTransfer } from './applyTransfer';
import { captureTransferState } from './captureTransferState';
import { planTransfer } from './planTransfer';
import { revertTransfer } from './revertTransfer';
import type { TransferPlan } from './TransferPlan';

/** A document whose styles are nodes and whose components lie on a hidden page, as a clipboard gives it, and an empty one. */
function createDocuments() {
  const { graph: source, ids, variables } = createRichDocument();
  const stylePage = source.createNode('CANVAS', source.rootId, { name: 'Hidden', internalOnly: true });
  for (const [id, sharedStyleType] of [
    ['style', 'FILL'],
    ['text style', 'TEXT'],
  ] as const) {
    const style = source.createNode('RECTANGLE', stylePage.id, { name: id, sharedStyleType });
    // Layers name a style by its source id, not by its node id, so the fillStyleId 'style' leads
    // to this node.
    source.restoreNodeProperties(style.id, { source: { ...style.source, id } }, []);
  }
  // The components now lie outside the layers that are copied, so a plan finds them only through
  // dependencyPageIds.
  for (const id of [ids.icon, ids.variants]) source.reparentNode(id, stylePage.id);
  source.images.set('hash', new Uint8Array([1, 2, 3]));
  const target = new SceneGraph();
  const parent = target.createNode('FRAME', target.getPages()[0].id, { name: 'Target' });
  target.createNode('RECTANGLE', parent.id, { name: 'Below' });
  // The defaults fit most cases; a test passes other roots or no dependency pages to make planning
  // fail.
  const plan = (rootIds = [ids.list, ids.group], dependencyPageIds = [stylePage.id]) =>
    planTransfer({ source, target, parentId: parent.id, rootIds, dependencyPageIds });
  return { source, target, parent, ids, variables, stylePage, plan };
}

test('nodes come into another document with all that they depend on, and refer to nothing outside', () => {
  const { source, target, parent, ids, variables, plan } = createDocuments();
  // Taken before planning, to show that neither planning nor applying writes to the source.
  const before = graphState(source);
  applyTransfer(target, plan());
  expect(graphState(source)).toEqual(before);
  expect(graphFaults(target)).toEqual([]);
  expect(target.getChildren(parent.id).map(({ name }) => name)).toEqual(['Below', 'List', 'Group']);
  // Ids of the source's layers look like "1:12", and none may be left in the target. JSON writes a
  // Map as {}, which would hide ids inside one, hence withMaps.
  expect(JSON.stringify([...target.nodes, ...target.variables], withMaps).match(/"1:\d+"/g)).toBeNull();

  // The copied instance still follows its own component, and the texts their variables.
  const button = layerNamed(target, parent.id, 'Style=Plain');
  const component = target.getNode(button.componentId ?? '');
  expect([component?.type, target.getInstances(component?.id ?? '').length]).toEqual(['COMPONENT', 2]);
  // Changes the component's label and syncs, so the text reaches the button only if the copied
  // instance is linked to the copied component.
  target.updateNode(layerNamed(target, component?.id ?? '', 'Label').id, { text: 'New' });
  target.syncInstances(component?.id ?? '');
  expect(layerNamed(target, button.id, 'Label').text).toBe('New');
  const list = layerNamed(target, parent.id, 'List');
  // The copied binding resolves to 12 by the target's own variables, while the source's layer
  // stays bound to the source's variable.
  expect(target.resolveNumberVariableForNode(list.id, list.boundVariables.itemSpacing)).toBe(12);
  expect(list.fillStyleId).toBe('style');
  expect(source.getNode(ids.list)?.boundVariables.itemSpacing).toBe(variables.wideGap);
});

test('what is pasted can be taken back and brought again, changes included', () => {
  const { target, parent, plan } = createDocuments();
  const empty = graphState(target);
  const first = plan();
  applyTransfer(target, first);
  // A plan carries fixed ids, so applying it again while its nodes are there collides with them.
  expect(() => applyTransfer(target, first)).toThrow(/^Transfer identity collision /);
  // Made after planning, so the new name is in the captured state but not in the first plan.
  target.updateNode(first.rootIds[0], { name: 'Renamed' });
  const pasted = graphState(target);
  const captured = captureTransferState(target, first);
  // The second round shows that reverting and applying don't use up the captured plan.
  for (let round = 0; round < 2; round++) {
    revertTransfer(target, captured);
    expect(graphState(target)).toEqual(empty);
    applyTransfer(target, captured);
    expect(graphState(target)).toEqual(pasted);
  }
  const below = layerNamed(target, parent.id, 'Below');
  // Binds a layer that was there before to a transferred variable, which makes it an outside
  // reference to the plan.
  target.bindVariable(below.id, 'opacity', first.variables.find(({ type }) => type === 'FLOAT')?.id ?? '');
  expect(() => revertTransfer(target, first)).toThrow(`Transferred content is referenced by ${below.id}`);
  target.unbindVariable(below.id, 'opacity');
  // With the binding gone, this new child is the only thing that still stands in the way.
  target.createNode('RECTANGLE', first.rootIds[0]);
  expect(() => revertTransfer(target, first)).toThrow('Transferred node has non-owned children');
  // The check throws before anything is deleted, so the root is still there.
  expect(target.nodes.has(first.rootIds[0])).toBe(true);
});

test('ids of properties are new everywhere, and so are those of styles whose name is taken', () => {
  const { source, target, ids, plan } = createDocuments();
  const set = source.getNode(ids.variants);
  const behaviour = {
    kind: 'button' as const,
    booleans: {},
    texts: { label: { propertyId: 'label' } },
    numbers: {},
    parts: {},
  };
  if (set) source.updateNode(set.id, { pluginData: setComponentBehaviour(set, behaviour) });
  // The text given for label is 'icon', the same word as the other property's id. It has to stay
  // as it is, while both keys and the component id under icon are replaced.
  source.updateNode(ids.button, { componentPropertyAssignments: { label: 'icon', icon: ids.icon } });
  // This first transfer takes the style names in the target, so the second one has to find others.
  applyTransfer(target, plan());
  const second = plan();
  applyTransfer(target, second);
  // Looks up the planned copy of a source node: nodeIds leads from the old id to the new one.
  const at = (id: string) => second.nodes.find((node) => node.id === second.nodeIds[id])?.props as DesignNode;
  // Relies on the copy keeping the order of the keys, label before icon.
  const [labelId, iconId] = Object.keys(at(ids.button).componentPropertyAssignments);
  expect(at(ids.button).componentPropertyAssignments).toEqual({
    [labelId]: 'icon',
    [iconId]: second.nodeIds[ids.icon],
  });
  expect(at(ids.plain).componentPropertyDefinitions.map(({ id }) => id)).toEqual(
    expect.arrayContaining([labelId, iconId]),
  );
  // The behaviour is kept in pluginData and names the property by id, so it must get the same new
  // id as the definition.
  expect(getComponentBehaviour(at(ids.variants))?.texts.label.propertyId).toBe(labelId);
  const { fillStyleId } = at(ids.list);
  expect(fillStyleId).not.toBe('style');
  // Exactly one node in the target carries the new style name, so the reference is not ambiguous.
  expect([...target.getAllNodes()].filter(({ source: { id } }) => id === fillStyleId)).toHaveLength(1);
});

test.each<[string, (documents: ReturnType<typeof createDocuments>) => unknown, RegExp]>([
  ['without its component', ({ plan, ids }) => plan([ids.button], []), /^Missing node transfer mapping: 1:/],
  ['twice', ({ plan, ids }) => plan([ids.list, ids.title]), /^Repeated transfer node 1:/],
  ['that is gone', ({ plan }) => plan(['x']), /^Missing transfer source x$/],
  [
    'with an image that looks different here',
    ({ plan, target }) => {
      // The source has the bytes 1, 2, 3 under the same hash, so the two pictures contradict each
      // other.
      target.images.set('hash', new Uint8Array([3]));
      applyTransfer(target, plan());
    },
    /^Transfer image collision hash$/,
  ],
  [
    'into a parent that went meanwhile',
    ({ plan, target, parent }) => {
      // Planned while the parent is still there, so that it is applying that fails.
      const planned = plan();
      target.deleteNode(parent.id);
      applyTransfer(target, planned);
    },
    /^Missing transfer parent /,
  ],
  [
    'with a mode that its collection lacks',
    ({ plan, target }) => applyTransfer(target, withoutModes(plan())),
    /^Unknown mode /,
  ],
])('a node %s is refused', (_, run, message) => {
  const documents = createDocuments();
  expect(() => run(documents)).toThrow(message);
  // Whether planning or applying refused, no variable has come into the target.
  expect(documents.target.variables.size).toBe(0);
});

test('a failure halfway leaves the document as it was', () => {
  const { target, plan } = createDocuments();
  const before = graphState(target);
  let heard = 0;
  target.onNodeEvents({ created: () => heard++ });
  const stop = target.observeNodeChanges({
    before: () => {},
    // Throws while nodes are being created, so applying has to take back what it has already done.
    created: ({ name }) => {
      if (name === 'Title') throw new Error('Full');
    },
  });
  expect(() => applyTransfer(target, plan())).toThrow('Full');
  // Listeners heard nothing either: nodes that were taken back are never announced as created.
  expect([graphState(target), target.images.size, heard]).toEqual([before, 0, 0]);
  // The observer would throw again at 'Title'. Without it the same transfer succeeds, and its
  // events arrive.
  stop();
  applyTransfer(target, plan());
  expect(heard).toBeGreaterThan(10);
});

function withoutModes(plan: TransferPlan): TransferPlan {
  const [collection, ...rest] = plan.collections;
  // Leaves the first collection one mode, while the variables still hold values for the others.
  // The plan passed in is not changed.
  return { ...plan, collections: [{ ...collection, modes: collection.modes.slice(0, 1) }, ...rest] };
}

function withMaps(_: string, value: unknown): unknown {
  return value instanceof Map ? [...value] : value;
}
