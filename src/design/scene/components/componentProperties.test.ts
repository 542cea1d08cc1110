/*
 * Checks how values chosen through component properties reach the layers of an instance, and where
 * they must stop. All but the last test start from a fresh createRichDocument, in which
 * `ids.other` is an instance of `ids.plain`; the last one builds its own graph. A choice mostly
 * goes in through setInstancePropertyValue, after which the graph is synced, swapped, or loses a
 * component, and layers are looked up again by name. That order matters, since a choice has to
 * outlive a sync and not merely show right after it was made.
 */
import { expect, test } from 'vitest';
import { SceneGraph } from '../document/SceneGraph';
import { createRichDocument } from '../testing/createRichDocument';
import { layerNamed } from '../testing/layerNamed';
import type { ComponentPropertyType } from './ComponentProperty';
import {
  componentPropertyBlocker,
  getComponentPropertyDefinitions,
  newPropertyId,
  removeComponentProperty,
  setInstancePropertyValue,
} from './componentProperties';
import { markInstanceOverrides } from './markInstanceOverrides';

/**
 * Name and default value are only fillers here: setInstancePropertyValue looks at nothing but the
 * id and the type.
 */
const property = (id: string, type: ComponentPropertyType) => ({ id, type, name: id, defaultValue: '' });

test('what an instance chooses shows in its layers, and still does after its component changed', () => {
  const { graph, ids } = createRichDocument();
  const star = graph.createNode('COMPONENT', ids.section, { name: 'Star', componentKey: 'star key' });
  const choose = (id: string, type: ComponentPropertyType, value: string) =>
    setInstancePropertyValue(graph, ids.other, property(id, type), value);
  expect(choose('label', 'TEXT', 'Buy')?.id).toBe(ids.other);
  expect(choose('has icon', 'BOOLEAN', 'false')?.id).toBe(ids.other);
  // The value is a key rather than an id, so resolveComponent finds the star by its
  // `componentKey`. A swap answers with the component, where the other two types answer with the
  // instance.
  expect(choose('icon', 'INSTANCE_SWAP', 'star key')).toBe(star);
  // An unknown component and a variant are both turned down before anything is written, which is
  // why the assignments at the end still name the star and have no `Style`.
  expect([choose('icon', 'INSTANCE_SWAP', 'gone'), choose('Style', 'VARIANT', 'Bold')]).toEqual([null, null]);
  // A button in itself.
  expect(choose('icon', 'INSTANCE_SWAP', ids.plain)).toBeNull();
  // The component's own label now differs in text and size, so the syncs below have something that
  // could overwrite 'Buy'.
  graph.updateNode(layerNamed(graph, ids.plain, 'Label').id, { text: 'New', fontSize: 8 });
  // The first pass stays with the component that the instance already has; the second moves it to
  // the other variant, whose layers are different nodes. The choices have to carry over to those.
  for (const componentId of [ids.plain, ids.bold]) {
    graph.swapInstanceComponent(ids.other, componentId);
    graph.syncInstances(componentId);
    expect(layerNamed(graph, ids.other, 'Label').text).toBe('Buy');
    expect(layerNamed(graph, ids.other, 'Star')).toMatchObject({ componentId: star.id, visible: false });
  }
  // The swap is kept as the id of the star though it was chosen by key, because the assignment
  // takes `component?.id ?? value`.
  expect(graph.getNode(ids.other)?.componentPropertyAssignments).toEqual({
    label: 'Buy',
    'has icon': 'false',
    icon: star.id,
  });
});

test('two layers that follow the same one are told apart from a choice', () => {
  const { graph, ids } = createRichDocument();
  const label = layerNamed(graph, ids.other, 'Label');
  // Now two children of the instance link to one layer of the component, and nothing says which of
  // them the property means.
  graph.createNode('TEXT', ids.other, { componentId: label.componentId });
  const choose = () => setInstancePropertyValue(graph, ids.other, property('label', 'TEXT'), 'Buy');
  expect(choose).toThrow(new Error(`Ambiguous component-property target ${label.componentId}`));
  // The error comes while findPropertyReferences still gathers the layers, before the first of
  // them is updated, so the label keeps its old text.
  expect(label.text).toBe('OK');
});

test('an instance chooses also when a slot of its holds the same component twice', () => {
  const { graph, ids } = createRichDocument();
  const slot = layerNamed(graph, ids.other, 'Slot');
  // Both copies have the same link, as in the ambiguous case above. But the layer that the slot
  // follows has no such child, so they are skipped before duplicates are looked for.
  for (let count = 0; count < 2; count++) graph.createInstance(ids.icon, slot.id);
  setInstancePropertyValue(graph, ids.other, property('label', 'TEXT'), 'Buy');
  expect(layerNamed(graph, ids.other, 'Label').text).toBe('Buy');
});

test('what an instance chooses for its layers isn’t for what it has put into a slot', () => {
  const { graph, ids } = createRichDocument();
  const loose = graph.createNode('COMPONENT', ids.section);
  // The same property id as that of the button's label, though in an unrelated component. Matching
  // by id alone would let 'Buy' into the slot.
  const componentPropertyReferences = [{ propertyId: 'label', field: 'TEXT' }] as const;
  graph.createNode('TEXT', loose.id, { name: 'Words', text: 'Own', componentPropertyReferences });
  // Written straight into the assignments, past setInstancePropertyValue, so no layer has changed
  // yet. The label gets its text from the sync of the component below.
  graph.updateNode(ids.other, { componentPropertyAssignments: { 'slot Plain': '', label: 'Buy' } });
  const inSlot = graph.createInstance(loose.id, layerNamed(graph, ids.other, 'Slot').id)?.id ?? '';
  graph.syncInstances(ids.plain);
  graph.syncInstance(inSlot);
  expect(['Label', 'Words'].map((name) => layerNamed(graph, ids.other, name).text)).toEqual(['Buy', 'Own']);
});

test('what an instance chooses isn’t for another variant of the same set within it, also when that is deleted', () => {
  const { graph, ids } = createRichDocument();
  // Put into the component and then synced, so that `ids.other` gets an inner instance of its own
  // whose label refers to the same property id.
  graph.createInstance(ids.bold, ids.plain, { name: 'Inner' });
  graph.syncInstances(ids.plain);
  setInstancePropertyValue(graph, ids.other, property('label', 'TEXT'), 'Buy');
  const texts = () =>
    [ids.other, layerNamed(graph, ids.other, 'Inner').id].map((id) => layerNamed(graph, id, 'Label').text);
  expect(texts()).toEqual(['Buy', 'OK']);
  // The inner instance has lost its component, yet the next sync must still not take its label for
  // one that the outer instance chooses for.
  graph.deleteNode(ids.bold);
  graph.syncInstances(ids.plain);
  expect(texts()).toEqual(['Buy', 'OK']);
});

test('a removed property leaves no trace in its component and instances of that, and all to other variants', () => {
  const { graph, ids } = createRichDocument();
  setInstancePropertyValue(graph, ids.other, property('label', 'TEXT'), 'Buy');
  // An instance of one variant inside the other: it lies below the component that loses the
  // property, but belongs to a component that keeps it.
  const nested = graph.createInstance(ids.bold, ids.plain, { name: 'Nested' })?.id ?? '';
  setInstancePropertyValue(graph, nested, property('label', 'TEXT'), 'Sell');
  // Only components and component sets own properties; for another node the answer is false and
  // nothing is changed.
  expect(removeComponentProperty(graph, ids.list, 'label')).toBe(false);
  expect(removeComponentProperty(graph, ids.plain, 'label')).toBe(true);
  expect(layerNamed(graph, ids.plain, 'Label').componentPropertyReferences).toEqual([]);
  expect(graph.getNode(ids.other)?.componentPropertyAssignments).toEqual({});
  expect(layerNamed(graph, nested, 'Label').componentPropertyReferences).toHaveLength(1);
  expect(graph.getNode(nested)?.componentPropertyAssignments).toEqual({ label: 'Sell' });
});

test('an instance shows the properties of its set once, and whether they can be shown further out', () => {
  const { graph, ids } = createRichDocument();
  const own = property('label', 'TEXT');
  // The set's definition has the id of the component's own label property but another name. The
  // shared id drops the component's one, so 'Title' shows once, and first, followed by the
  // component's other three.
  graph.updateNode(ids.variants, { componentPropertyDefinitions: [{ ...own, name: 'Title' }] });
  const instance = graph.getNode(ids.other);
  const names = instance && getComponentPropertyDefinitions(graph, instance).map(({ name }) => name);
  expect(names).toEqual(['Title', 'Content', 'Has icon', 'Icon']);
  const button = graph.createInstance(ids.plain, ids.bold);
  // One node for each outcome, in this order: an instance with no component around it, a layer
  // whose nearest holder is itself an instance, an icon in a component with no properties to show,
  // and a button whose properties can be shown.
  const blockers = [instance, layerNamed(graph, ids.other, 'Icon'), layerNamed(graph, ids.plain, 'Icon'), button];
  expect(blockers.map((node) => node && componentPropertyBlocker(graph, node))).toEqual([
    'not-in-component',
    'not-primary',
    'nothing-to-expose',
    null,
  ]);
  // Eight random bytes give sixteen hexadecimal digits.
  expect(newPropertyId()).toMatch(/^prop:[\da-f]{16}$/);
});

test('what was typed in an instance inside another one stays when that is detached, whatever its component had chosen there', () => {
  const graph = new SceneGraph();
  const [{ id: pageId }] = graph.getPages();
  const button = graph.createNode('COMPONENT', pageId, { name: 'Button' });
  const card = graph.createNode('COMPONENT', pageId, { name: 'Card' });
  const property = { id: '9:1', name: 'Label', type: 'TEXT', defaultValue: 'OK' } as const;
  const componentPropertyReferences = [{ propertyId: property.id, field: 'TEXT' }] as const;
  graph.createNode('TEXT', button.id, { name: 'Label', text: 'OK', componentPropertyReferences });
  graph.updateNode(button.id, { componentPropertyDefinitions: [property] });
  const inCard = graph.createInstance(button.id, card.id)?.id ?? '';
  // Chosen before the card is instantiated below, so the text now has three candidates: 'OK' from
  // the button, 'Buy' from the card and 'Send' from the typing.
  setInstancePropertyValue(graph, inCard, property, 'Buy');
  const shown = graph.createInstance(card.id, pageId)?.id ?? '';
  const label = layerNamed(graph, shown, 'Label');
  graph.updateNode(label.id, { text: 'Send' });
  // Marking is a step of its own beside the update, just as setInstancePropertyValue records
  // overrides after it has updated the layers.
  markInstanceOverrides(graph, label.id, ['text']);
  graph.detachInstance(shown);
  // Detaching takes away the outer instance, but the button inside still follows its component, so
  // this sync could bring back either older text.
  graph.syncInstances(button.id);
  expect(label.text).toBe('Send');
});
