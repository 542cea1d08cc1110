/*
 * Checks the slot functions against the graph they leave behind, with a rich document built anew
 * in each test. The usual path is to change layers in a component, sync its instances, and look up
 * an instance's layers by name to see what came through. Claiming, clearing and resetting all
 * start from the edit context of the instance's slot.
 */
import { expect, test } from 'vitest';
import { setInstancePropertyValue } from '../components/componentProperties';
import { markInstanceOverrides } from '../components/markInstanceOverrides';
import type { SceneGraph } from '../document/SceneGraph';
import { createRichDocument } from '../testing/createRichDocument';
import { layerNamed } from '../testing/layerNamed';
import { freeDoubledSlots } from './freeDoubledSlots';
import { claimSlotContent, clearSlotContent, getSlotEditContext, resetSlotContent } from './slotContent';
import { createSlotProperty, isSlotCandidate, updateSlotProperty } from './slotProperties';

/**
 * Narrows the edit context to a slot. A free or locked layer throws here, naming its kind, so a
 * wrong setup doesn't show up as a failed expectation later.
 */
function slotOf(graph: SceneGraph, instanceId: string) {
  const context = getSlotEditContext(graph, layerNamed(graph, instanceId, 'Slot').id);
  if (context.kind !== 'slot') throw new Error(`${context.kind} slot`);
  return context;
}

test('only the slots of an instance can be edited', () => {
  const { graph, ids } = createRichDocument();
  const kindOf = (instanceId: string, name: string) =>
    getSlotEditContext(graph, layerNamed(graph, instanceId, name).id).kind;
  expect(['Filler', 'Slot', 'Label'].map((name) => kindOf(ids.other, name))).toEqual(['slot', 'slot', 'locked']);
  // The same layers are free in the component, as no instance lies around its slot.
  expect(['Filler', 'Slot', 'Icon'].map((name) => kindOf(ids.plain, name))).toEqual(['free', 'free', 'locked']);
  const nested = graph.createInstance(ids.icon, layerNamed(graph, ids.other, 'Slot').id);
  // The search upwards meets the nested instance before the slot around it, so its layers are
  // locked although they lie in slot content.
  expect(getSlotEditContext(graph, nested?.childIds[0] ?? '')).toEqual({ kind: 'locked', instance: nested });
});

test('content that an instance made its own stays, moves to other variants and gives way to the component’s', () => {
  const { graph, ids } = createRichDocument();
  const filler = layerNamed(graph, ids.other, 'Filler');
  claimSlotContent(graph, slotOf(graph, ids.other));
  graph.updateNode(filler.id, { name: 'Mine' });
  // Both changes to the component come after the claim, so neither may reach the instance until
  // its slot is reset.
  graph.updateNode(layerNamed(graph, ids.plain, 'Filler').id, { opacity: 0.5 });
  graph.createNode('TEXT', layerNamed(graph, ids.plain, 'Slot').id);
  const content = () => graph.getChildren(layerNamed(graph, ids.other, 'Slot').id);
  for (const componentId of [ids.plain, ids.bold, ids.plain]) {
    graph.swapInstanceComponent(ids.other, componentId);
    graph.syncInstances(componentId);
    expect(content()).toEqual([filler]);
    expect(filler).toMatchObject({ name: 'Mine', componentId: null, opacity: 1 });
  }
  // One key is left after the round trip through the other variant; swapping must not pile up
  // entries.
  expect(graph.getNode(ids.other)?.componentPropertyAssignments).toEqual({ 'slot Plain': '' });

  resetSlotContent(graph, slotOf(graph, ids.other));
  expect(content().map(({ type, opacity }) => [type, opacity])).toEqual([
    ['RECTANGLE', 0.5],
    ['TEXT', 1],
  ]);
  // The key itself has to go: a slot counts as assigned as soon as its key exists, whatever the
  // value.
  expect(graph.getNode(ids.other)?.componentPropertyAssignments).toEqual({});
  clearSlotContent(graph, slotOf(graph, ids.other));
  // Clearing claims the slot first, so syncing doesn't fill it again.
  graph.syncInstances(ids.plain);
  expect(content()).toEqual([]);
});

test('an instance in a slot takes along what was changed in it, and follows its own component', () => {
  const { graph, ids } = createRichDocument();
  graph.createInstance(ids.icon, layerNamed(graph, ids.plain, 'Slot').id, { name: 'Badge' });
  graph.syncInstances(ids.plain);
  const badge = layerNamed(graph, ids.other, 'Badge');
  const shape = layerNamed(graph, badge.id, 'Shape');
  graph.updateNode(shape.id, { opacity: 0.5 });
  markInstanceOverrides(graph, shape.id, ['opacity']);
  claimSlotContent(graph, slotOf(graph, ids.other));
  graph.updateNode(ids.shape, { opacity: 0.1, cornerRadius: 2 });
  graph.syncInstances(ids.icon);
  // Claiming sets componentId to null on plain layers, but nested instances keep theirs.
  expect(badge.componentId).toBe(ids.icon);
  // The marked opacity outlasts the component's 0.1, while the unmarked corner radius follows to
  // 2.
  expect(graph.getNode(shape.id)).toMatchObject({ opacity: 0.5, cornerRadius: 2 });
});

test('the component’s content comes back as the instance chose it', () => {
  const { graph, ids } = createRichDocument();
  const star = graph.createNode('COMPONENT', ids.section, { name: 'Star' });
  graph.createInstance(ids.icon, layerNamed(graph, ids.plain, 'Slot').id, {
    componentPropertyReferences: [{ propertyId: 'icon', field: 'INSTANCE_SWAP' }],
  });
  graph.syncInstances(ids.plain);
  const swap = { id: 'icon', type: 'INSTANCE_SWAP', name: 'Icon', defaultValue: ids.icon } as const;
  setInstancePropertyValue(graph, ids.other, swap, star.id);
  // Clearing deletes the swapped layer, so the reset has to build it from the component and then
  // apply the instance's chosen value again.
  clearSlotContent(graph, slotOf(graph, ids.other));
  resetSlotContent(graph, slotOf(graph, ids.other));
  const [, icon] = graph.getChildren(layerNamed(graph, ids.other, 'Slot').id);
  expect(icon.componentId).toBe(star.id);
});

test('a slot is one frame in its component, beside those of the same variant’s instances there', () => {
  const { graph, ids } = createRichDocument();
  const copied = graph.cloneTree(ids.plain, ids.variants)?.id ?? '';
  const slot = layerNamed(graph, copied, 'Slot');
  // The instance brings no slot of the component's own, but the cloned frame names the same
  // property as the slot beside it.
  const [inner, doubled] = [graph.createInstance(ids.plain, slot.id), graph.cloneTree(slot.id, copied)];
  const freed = [inner, doubled].map((node) => node && freeDoubledSlots(graph, node));
  expect(freed).toEqual([[], [doubled]]);
});

test('a frame of a component becomes a slot with a name of its own', () => {
  const { graph, ids } = createRichDocument();
  const frame = (parentId: string) => graph.createNode('FRAME', parentId, { name: ' Content ' });
  const created = frame(ids.plain);
  // The name is trimmed to "Content", which is taken, so the first free number, 2, is added.
  expect(createSlotProperty(graph, created.id, 'new')).toMatchObject({ id: 'new', name: 'Content 2', type: 'SLOT' });
  // A frame that already refers to slot content is no candidate.
  expect(createSlotProperty(graph, created.id, 'again')).toBeNull();
  expect([ids.pageId, ids.other, created.id].map((id) => isSlotCandidate(graph, frame(id)))).toEqual([
    false,
    false,
    true,
  ]);
  updateSlotProperty(graph, ids.plain, 'new', { slotSettings: { displayEmptyByDefault: true } });
  // Only one setting is named here; the one from the call before has to survive the merge.
  expect(
    updateSlotProperty(graph, ids.plain, 'new', { name: 'Body', slotSettings: { stretchChildOnInsert: true } }),
  ).toBe(true);
  expect(graph.getNode(ids.plain)?.componentPropertyDefinitions.at(-1)).toMatchObject({
    name: 'Body',
    slotSettings: { allowPreferredValuesOnly: false, displayEmptyByDefault: true, stretchChildOnInsert: true },
  });
  expect(updateSlotProperty(graph, ids.plain, 'label', {})).toBe(false);
});
